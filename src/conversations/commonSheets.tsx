import { useEffect, useEffectEvent, useState } from 'react';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { postOnce } from '#/core/workspace/postOnce';
import { BringSheet } from './bringing/bringSheet';
import { MessageSheet } from './messageSheet';
import { ClipRecorder } from './recording/clipRecorder';
import type { SendClip } from './recording/clips';
import { needsBringIn } from './rules';
import { SearchSheet } from './search/searchSheet';

/** The sheets that a conversation and a thread both open, one at a time. */
export type CommonSheet =
  | { kind: 'message'; messageId: string; emoji?: boolean }
  | { kind: 'bring'; agentId?: string; brief?: string }
  | { kind: 'clip'; video: boolean }
  | { kind: 'search'; query: string };

interface CommonSheetsProps {
  sheet: CommonSheet;
  roomId: string;
  /** Absent while the phone doesn't know it: sheets that need it stay closed. */
  conversation: ConversationRecord | undefined;
  /** The messages on screen: a sheet about one of them follows it. */
  messages: readonly MessageRecord[] | undefined;
  /** The thread's root. */
  rootId?: string;
  onClose: () => void;
}

export function CommonSheets({ sheet, roomId, conversation, messages, rootId, onClose }: CommonSheetsProps) {
  const workspaceNow = useWorkspaceNow();

  const messageId = sheet.kind === 'message' ? sheet.messageId : '';
  const there = messages?.find(({ id }) => id === messageId);
  /** The message as it was last in the list. When many new ones have come, the list begins after it. */
  const [last, setLast] = useState(there);
  if (there && there !== last) setLast(there);
  const message = there ?? (last?.id === messageId ? last : undefined);
  const told = useWorkspaceValue(({ state }) => state.deleted.has(messageId));
  const missing = messages !== undefined && !(message && isBefore(message, messages));
  // A deleted message that has replies stays in the list as an empty place, so its sheet stays open.
  const deleted = sheet.kind === 'message' && !there && (told || missing);
  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (deleted) close();
  }, [deleted]);

  // Clips bypass the outgoing messages: when one fails, the recorder says so and still has the clip.
  const sendClip: SendClip = async ({ file, meta, poster }, onProgress) => {
    const workspace = workspaceNow();
    const { api, showMessage } = workspace;
    const asked = `${meta.kind} ${meta.durationMs}`;
    const isIt = ({ attachments = [] }: MessageRecord) =>
      attachments.some(({ clip }) => clip?.kind === meta.kind && clip.durationMs === meta.durationMs);
    const options = { parentId: rootId, clip: { meta, poster }, onProgress };
    const post = () => api.uploadFiles(roomId, [file], options);
    await showMessage(postOnce(workspace, { roomId, rootId, asked, isIt, post }));
  };

  switch (sheet.kind) {
    case 'message':
      return (
        message &&
        conversation && (
          <MessageSheet
            message={message}
            conversation={conversation}
            inThread={rootId !== undefined}
            startWithEmoji={sheet.emoji}
            onClose={onClose}
          />
        )
      );
    case 'bring':
      return (
        needsBringIn(conversation) &&
        conversation && (
          <BringSheet
            conversation={conversation}
            initialAgentId={sheet.agentId}
            initialBrief={sheet.brief}
            onClose={onClose}
          />
        )
      );
    case 'clip':
      return <ClipRecorder video={sheet.video} onClose={onClose} onSend={sendClip} />;
    case 'search':
      return <SearchSheet initial={sheet.query} roomId={roomId || undefined} onClose={onClose} />;
  }
}

/** Whether the message is older than all that are loaded. */
function isBefore({ createdAt }: MessageRecord, [first]: readonly MessageRecord[]): boolean {
  return first !== undefined && createdAt < first.createdAt;
}
