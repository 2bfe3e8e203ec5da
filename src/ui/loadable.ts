import { useEffect, useState } from 'react';
import { onConnected } from '#/core/workspace/buses';

/**
 * A picture for as long as it can be loaded: without `uri` something else stands for it. One that failed is tried
 * again once there is a connection, and another one at once.
 */
export function useLoadable(picture: string | null | undefined) {
  const [failed, setFailed] = useState<string>();
  useEffect(() => (failed ? onConnected(() => setFailed(undefined)) : undefined), [failed]);
  return {
    uri: picture && picture !== failed ? picture : undefined,
    onError: () => setFailed(picture ?? undefined),
  };
}
