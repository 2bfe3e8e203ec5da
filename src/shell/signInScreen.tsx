/*
 * Draws the `Unbuilt` placeholder, labelled `SignInScreen`, and nothing else.
 */
import { Unbuilt } from '#/ui/unbuilt';

export function SignInScreen() {
  return <Unbuilt name="SignInScreen" />;
}
