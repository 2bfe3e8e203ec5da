/** A huddle planned for a time. */
export interface Meeting {
  id: string;
  title: string;
  description: string;
  roomId: string;
  hostId: string;
  /** The occurrence that lists show. */
  startsAt: string;
  endsAt: string;
  /** From when it can be joined. */
  opensAt: string;
  /** The start of the series. */
  firstStartsAt: string;
  durationMinutes: number;
  /** The zone it was planned in; repeats and the end day are counted in it. */
  timeZone: string;
  repeat: MeetingRepeat | null;
  /** The last day, "YYYY-MM-DD" in its zone; null: until stopped. */
  repeatUntil: string | null;
  remindMinutes: number | null;
  status: 'scheduled' | 'cancelled';
  state: 'upcoming' | 'live' | 'over';
  /** Set while its huddle is live. */
  huddleId?: string | null;
  invitees: MeetingInvitee[];
  myResponse?: MeetingResponse;
  /** Missing: only the host may. */
  canManage?: boolean | null;
  updatedAt: string;
}

export interface MeetingRepeat {
  kind: 'weekly';
  /** 0 is Sunday. */
  days: number[];
}

/** "none": not answered yet. */
export type MeetingResponse = 'yes' | 'maybe' | 'no' | 'none';

/** A member, or a guest without an account who is known by `email`. */
export interface MeetingInvitee {
  memberId?: string;
  email?: string;
  response: MeetingResponse;
}

/** What plans or changes a meeting. */
export interface MeetingBody {
  title: string;
  description: string;
  startsAt: string;
  durationMinutes: number;
  timeZone: string;
  repeat: MeetingRepeat | null;
  repeatUntil: string | null;
  remindMinutes: number | null;
  /** Tell the people invited. */
  notify: boolean;
  /** Only for a new meeting. */
  roomId?: string;
  /** Only for a new meeting. */
  invite?: { memberIds: string[] };
}

export interface LiveHuddle {
  id: string;
  roomId: string;
  /** For conversations that the user doesn't have. */
  roomName?: string | null;
  title?: string | null;
  status: 'live' | 'ended';
  startedAt: string;
  meetingId?: string | null;
  participants: { memberId: string }[];
  webGuests?: { name: string }[];
}

export interface PastHuddle {
  id: string;
  roomId: string;
  roomName?: string | null;
  title?: string | null;
  startedAt: string;
  endedAt?: string | null;
  meetingId?: string | null;
  people: string[];
  /** Those it rang who didn't come. */
  missed: string[];
  guestNames?: string[];
  startedBy?: string | null;
  /** The message that announced it. */
  cardMessageId?: string | null;
}

export interface HuddleHistory {
  /** The newest first. */
  huddles: PastHuddle[];
  nextBefore?: string | null;
}
