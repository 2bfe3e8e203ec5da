import { useEffect, useState } from 'react';

/** How long a message stands out once it was asked for. */
const FLASH_MS = 4000;

export function useFlashedMessage(initialId?: string) {
  const [flashId, flash] = useState<string | null>(initialId ?? null);
  useEffect(() => {
    if (!flashId) return;
    const timer = setTimeout(() => flash(null), FLASH_MS);
    return () => clearTimeout(timer);
  }, [flashId]);
  return [flashId, flash] as const;
}
