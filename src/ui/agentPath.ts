/**
 * The agent mark on a 24 by 24 grid, filled by the even-odd rule: a speech bubble with its tail at the lower
 * left; the bar and the dot are cut out of it.
 */
export const AGENT_PATH =
  'M5 3.5H19A3 3 0 0 1 22 6.5V15A3 3 0 0 1 19 18H12.8L7.4 21.5V18H5A3 3 0 0 1 2 15V6.5A3 3 0 0 1 5 3.5Z' +
  'M9 7H11V14.4H9Z' +
  'M12.7 13.9A1.7 1.7 0 1 0 16.1 13.9A1.7 1.7 0 1 0 12.7 13.9Z';
