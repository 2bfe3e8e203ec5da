import { useEffect } from 'react';

export function QuickAskSheet({ onClose }: { onClose: () => void }) {
  useEffect(onClose, [onClose]);
  return null;
}
