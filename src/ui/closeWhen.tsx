import { useEffect, useEffectEvent } from 'react';
import { useSheet } from './sheet';

interface CloseWhenProps {
  now: boolean;
  /** What has to wait until the sheet has gone. It never comes when the person closed the sheet before. */
  then?: () => void;
}

/** Closes the sheet around it as soon as `now` holds. */
export function CloseWhen({ now, then }: CloseWhenProps) {
  const { close } = useSheet();
  const end = useEffectEvent(() => close(then));
  useEffect(() => {
    if (now) end();
  }, [now]);
  return null;
}
