import type { ActionResult } from '#/core/records/blocks';
import type { RelayAnswer } from '#/core/records/commands';
import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import type { Space } from '../state/space';

/** What somebody asks of a relay at a message. */
export interface Asked {
  space: Space;
  me: Member;
  message: MessageRecord;
  /** What was picked or filled in, by action id. */
  values: Record<string, unknown>;
  /** Answers once more when the call has long been answered. */
  later: (ms: number, result: ActionResult) => void;
}

/** What a relay does when somebody types its name in a room. */
export interface ProgramCommand {
  id: string;
  name: string;
  description: string;
  usage?: string;
  run: (asked: { space: Space; text: string }) => RelayAnswer;
}

/** The program behind one of the demo's relays. */
export interface Program {
  relay: { id: string; name: string; kind: 'custom' };
  /** What it does with any message of a room. */
  offers?: { id: string; label: string }[];
  /** The rooms that it is in, for its commands. */
  rooms?: string[];
  commands?: ProgramCommand[];
  /** By the id of an action, of a form in a message, or of one that an answer opened. */
  answers: Record<string, (asked: Asked) => ActionResult>;
}
