import type { LegendListRef } from '@legendapp/list/react-native';
import type { RefObject } from 'react';

export function useSteadyHead(_: RefObject<LegendListRef | null>): undefined {}
