/*
 * Answers no handler, as the library steadies the rows in browsers itself.
 */
import type { LegendListRef } from '@legendapp/list/react-native';
import type { RefObject } from 'react';

export function useSteadyHead(_list: RefObject<LegendListRef | null>, _above?: number): undefined {}
