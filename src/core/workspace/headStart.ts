import { useEffect, useState } from 'react';
import { useWorkspaceValue } from './context';
import { HEAD_START } from './live';

/**
 * Whether a screen may begin to load. What is loaded before events come in has to be loaded again as soon as
 * they do, so a starting app waits for them a moment. Once true, this stays true.
 */
export function useHeadStart(): boolean {
  const online = useWorkspaceValue(({ connection }) => connection === 'online');
  const [begun, setBegun] = useState(online);
  if (online && !begun) setBegun(true);
  useEffect(() => {
    const timer = setTimeout(setBegun, HEAD_START, true);
    return () => clearTimeout(timer);
  }, []);
  return begun;
}
