import { Unbuilt } from '#/ui/unbuilt';

export function GithubScreen() {
  return <Unbuilt name="GithubScreen" />;
}
