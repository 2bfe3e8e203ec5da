import type { ReactNode } from 'react';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';

/** A page has no status bar above it, and titles would touch the window's edge. */
const TOP = 10;

export function SafeEdges({ children }: { children: ReactNode }) {
  const insets = useSafeAreaInsets();
  const value = { ...insets, top: Math.max(insets.top, TOP) };
  return <SafeAreaInsetsContext value={value}>{children}</SafeAreaInsetsContext>;
}
