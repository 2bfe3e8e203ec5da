import { Unbuilt } from '#/ui/unbuilt';

export function ApiTokensScreen() {
  return <Unbuilt name="ApiTokensScreen" />;
}
