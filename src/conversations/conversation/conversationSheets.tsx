/*
 * Turns the one sheet value held by the conversation view into the sheet on screen. The value's
 * `kind` picks the component, and the kinds shared with threads go on to CommonSheets. A sheet
 * leads to another by calling `onSheet` with the next value, which replaces the current one, and
 * closes by calling it with null.
 */
import type { ConversationRecord, PastChat } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import { openThread } from '#/ui/navigation';
import { type CommonSheet, CommonSheets } from '../commonSheets';
import { InfoSheet, type InfoTab } from '../infoSheet';
import { needsBringIn } from '../rules';
import { ChatOptions } from './chatOptions';
import { PastChatsSheet } from './pastChatsSheet';

export type ConversationSheet =
  CommonSheet | { kind: 'info'; tab?: InfoTab } | { kind: 'past' } | { kind: 'options' };

interface ConversationSheetsProps {
  sheet: ConversationSheet;
  conversation: ConversationRecord;
  /** The messages on screen. */
  messages: readonly MessageRecord[] | undefined;
  /** The agent of a private agent chat, while there is one. */
  agent: Member | undefined;
  /** Opens another sheet in place of this one, or none. */
  onSheet: (sheet: ConversationSheet | null) => void;
  onFlash: (messageId: string) => void;
  onPast: (chat: PastChat) => void;
}

export function ConversationSheets({
  sheet,
  conversation,
  messages,
  agent,
  onSheet,
  onFlash,
  onPast,
}: ConversationSheetsProps) {
  const close = () => onSheet(null);
  switch (sheet.kind) {
    case 'info':
      return (
        <InfoSheet
          conversation={conversation}
          initialTab={sheet.tab}
          onClose={close}
          onBring={needsBringIn(conversation) ? () => onSheet({ kind: 'bring' }) : undefined}
          onJump={(messageId, parentId) => {
            // A message with a parent is a reply and opens in its thread; one without is flashed
            // in the conversation itself.
            if (parentId) openThread(conversation.id, parentId, { message: messageId });
            else onFlash(messageId);
          }}
        />
      );
    case 'past':
      return <PastChatsSheet chat={conversation} onClose={close} onPick={onPast} />;
    case 'options':
      return (
        agent && (
          <ChatOptions
            chat={conversation}
            agent={agent}
            onClose={close}
            onPast={() => onSheet({ kind: 'past' })}
          />
        )
      );
    // Only the kinds of CommonSheet are left here, so TypeScript rejects a new kind that is added
    // to ConversationSheet without a case above. No `rootId` is passed, which makes the message
    // sheet open as outside a thread and clips post without a parent.
    default:
      return (
        <CommonSheets
          sheet={sheet}
          roomId={conversation.id}
          conversation={conversation}
          messages={messages}
          onClose={close}
        />
      );
  }
}
