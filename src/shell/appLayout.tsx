import { Slot } from 'expo-router';

export function AppLayout() {
  return <Slot />;
}
