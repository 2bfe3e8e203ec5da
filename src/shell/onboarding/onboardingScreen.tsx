import { Unbuilt } from '#/ui/unbuilt';

export function OnboardingScreen() {
  return <Unbuilt name="OnboardingScreen" />;
}
