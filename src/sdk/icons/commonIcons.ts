import { createIcon } from './createIcon'
import { ink, line, solid } from './strokes'

/** Controls that many surfaces share. */
export const commonIcons = {
  mask: createIcon(
    line(
      'M4 2h8a2 2 0 0 1 2 2v8a2 2 0 0 1-2 2H4a2 2 0 0 1-2-2V4a2 2 0 0 1 2-2zM2.5 9 9 2.5M2.5 13.5l11-11M7 13.5 13.5 7',
    ),
    { width: 16 },
  ),
  downArrow: createIcon(solid('M1 2.5h6L4 6.5z', ink), { width: 8 }),
  upload: createIcon(line('M8 10.5V2.5M5 5.5l3-3 3 3M2.5 10v3.5h11V10'), { width: 16 }),
  /** A picture of a triangle that points right, 9 x 16. */
  rightArrow:
    'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAkAAAAQBAMAAAA2ZkhwAAAAMFBMVEVMaXEYHCUZGSMeHh4AAAAZHSUZHCYZHSYYHCQYHCUZHCUYHSUaGiUYHCYZHCUZHSYCTHHQAAAAD3RSTlMA9RoLAnvVrULmWcMwkY4IjCR4AAAACXBIWXMAAAsTAAALEwEAmpwYAAAANUlEQVQImWO4wgAC3w1A5P9NYPKbAoj8PwdMfmwAkf+lwOT/AAQJFoHIglVCdG1GmPYERAAAWFMmbAoPj+YAAAAASUVORK5CYII=',
  font: createIcon(line('M1.5 10.5 5 1.5l3.5 9M2.8 7.5h4.4', ink, 1.4), { width: 10, height: 12 }),
}
