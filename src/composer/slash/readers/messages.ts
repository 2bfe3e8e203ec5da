export interface NotifyArgs {
  level: 'all' | 'mentions' | 'off';
}

export interface ClipArgs {
  video: boolean;
}

export interface PollArgs {
  /** May be empty, as may the options: the poll's sheet goes on from here. */
  question: string;
  options: string[];
}

export interface ScheduleArgs {
  at: Date;
  text: string;
}

export interface ExportArgs {
  /** Missing when the place decides. */
  scope?: 'thread' | 'room';
  since?: Date;
}
