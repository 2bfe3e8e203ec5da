import { useEffect, useEffectEvent } from 'react';
import { useSheet } from './sheet';

interface CloseWhenProps {
  now: boolean;
  /** Called once the sheet has gone, but not if the person had closed it before. */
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
