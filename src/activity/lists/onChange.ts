import { useEffect, useEffectEvent, useRef } from 'react';

/** Does something whenever a value has become another one. The first is no change. */
export function useOnChange<Value>(value: Value, then: (value: Value) => void): void {
  const last = useRef(value);
  const changed = useEffectEvent(then);
  useEffect(() => {
    if (Object.is(last.current, value)) return;
    last.current = value;
    changed(value);
  }, [value]);
}
