/*
 * Puts the empty page behind tabs, with their header hidden.
 */
import { Tabs } from 'expo-router/js-tabs';

export default function Main() {
  return <Tabs screenOptions={{ headerShown: false }} />;
}
