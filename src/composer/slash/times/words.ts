export interface ClockTime {
  /** 0 to 23 */
  hours: number;
  minutes: number;
}
