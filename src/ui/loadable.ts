import { useEffect, useState } from 'react';
import { onConnected } from '#/core/workspace/buses';

/**
 * The address of a picture. Without `uri` there is none or it failed to load, and the caller draws something
 * else. A failed picture is tried again once there is a connection, another picture at once.
 */
export function useLoadable(picture: string | null | undefined) {
  const [failed, setFailed] = useState<string>();
  useEffect(() => (failed ? onConnected(() => setFailed(undefined)) : undefined), [failed]);
  return {
    uri: picture && picture !== failed ? picture : undefined,
    onError: () => setFailed(picture ?? undefined),
  };
}
