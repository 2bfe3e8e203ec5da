interface Typing {
  onTyping: (typing: boolean) => void;
  /** The people typing in the same place. */
  names: string[];
}

const nobody: Typing = { onTyping: () => {}, names: [] };

export function useConversationTyping(_roomId: string | undefined, _rootId: string | null = null): Typing {
  return nobody;
}

export function TypingIndicator(_: { names: string[] }) {
  return null;
}
