import { Tabs } from 'expo-router/js-tabs';

/** The four main screens side by side. */
export function TabsLayout() {
  return (
    <Tabs screenOptions={{ headerShown: false, sceneStyle: { backgroundColor: 'transparent' } }}>
      <Tabs.Screen name="home" />
      <Tabs.Screen name="activity" />
      <Tabs.Screen name="agents" />
      <Tabs.Screen name="you" />
    </Tabs>
  );
}
