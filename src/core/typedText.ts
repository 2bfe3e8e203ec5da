import { useEffect, useState } from 'react';

const PAUSE = 250;

/** What is typed, as of the last pause in typing: to search with. An emptied field counts at once. */
export function useTypedText(text: string): string {
  const [settled, setSettled] = useState(text);
  if (text === '' && settled !== '') setSettled('');
  useEffect(() => {
    const timer = setTimeout(setSettled, PAUSE, text);
    return () => clearTimeout(timer);
  }, [text]);
  return text && settled;
}
