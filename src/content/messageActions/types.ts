import type { Block, BlockModal } from '#/core/records/blocks';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';

export interface MessageActionProps {
  message: MessageRecord;
  conversation: ConversationRecord;
}

/** Something that a relay offers to do with a message. */
export interface RelayMessageAction {
  id: string;
  relayId: string;
  relayName: string;
  label: string;
  /** The workspace that the relay was installed from, when it isn't this one. */
  fromWorkspace?: string | null;
}

/** Which person an answer is for, and to which message it belongs. */
export interface ActionTarget {
  /** Several people may be signed in on one phone. */
  viewerId: string;
  messageId: string;
  roomId: string;
  relay: { id: string; name: string };
}

/** An answer that only one person sees. */
export interface PrivateAnswer extends ActionTarget {
  key: number;
  /** Markdown. */
  text?: string;
  blocks?: Block[];
}

/** A form in which a relay asks for details before it does what the person chose. */
export interface RelayForm extends ActionTarget {
  key: number;
  modal: BlockModal;
  /** By action id. */
  errors: Readonly<Record<string, string>>;
}
