import type { LegendListRef } from '@legendapp/list/react-native';
import { renderHook } from '@testing-library/react-native';
import { useSteadyHead } from './steadyHead';

test.each([
  ['out of sight', 700, [200, 276, 240], 40],
  ['in sight', 0, [200, 276], 0],
  ['partly in sight', 120, [200, 276], 0],
  ['that only now comes', 700, [0, 276], 0],
  ['that goes', 700, [276, 0], 0],
])('a head %s', (_, scroll, sizes, moved) => {
  let anchor = 0;
  const list = {
    getState: () => ({ scroll }),
    setVisibleContentAnchorOffset: (next: (offset: number) => number) => {
      anchor = next(anchor);
    },
  } as unknown as LegendListRef;
  const { result } = renderHook(() => useSteadyHead({ current: list }));
  for (const headerSize of sizes) result.current({ headerSize, footerSize: 0 });
  expect(anchor).toBe(moved);
});
