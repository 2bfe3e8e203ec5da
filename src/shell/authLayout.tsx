/*
 * Draws whichever child route is current, with nothing around it.
 */
import { Slot } from 'expo-router';

export function AuthLayout() {
  return <Slot />;
}
