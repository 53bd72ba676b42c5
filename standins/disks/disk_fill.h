/* disk_fill.h
   What the system here lacks for disks: some calls of a program never reach the driver of image files. The
   fill takes them in the program's own import table and sends them there, or where they find an answer. */
#pragma once

void fill_disk_calls(void);
