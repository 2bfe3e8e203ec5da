/*
 * Asks for the person's name and an optional title, then leads to the workspace step. Both fields
 * write straight into the answers of `setup`, so nothing is kept here and the text is still there
 * after going back. The button stays off until the name has more than spaces in it, while an empty
 * title is fine.
 */
import { Avatar } from '#/ui/controls/avatar';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Hint, Label } from '#/ui/controls/text';
import type { Setup } from './setup';
import { StepPage } from './stepPage';

export function NameStep({ setup }: { setup: Setup }) {
  const { answers, change, session } = setup;
  const { name, title } = answers;

  // Has to run through `setup.run`, which shows a failure. A rejected `updateMe` ends this before
  // `go`, so the person stays on the step with both fields as typed.
  async function proceed() {
    // Name and title belong to a member, and there is none without a workspace: they are sent once there is.
    if (session.me?.workspace) {
      await session.api.updateMe({ name: name.trim(), title: title.trim() });
    }
    setup.go('workspace');
  }

  return (
    <StepPage
      setup={setup}
      eyebrow="Welcome"
      heading="Let's set you up."
      lead="People and agents see this next to everything you write."
      foot={
        <Button full size="lg" disabled={!name.trim()} busy={setup.busy} onPress={() => setup.run(proceed)}>
          Continue
        </Button>
      }
    >
      <Avatar name={name.trim() || '?'} handle={session.me?.user.email} size={84} />
      <Label>Your name</Label>
      <Input
        aria-label="Your name"
        value={name}
        onChangeText={(next) => change({ name: next })}
        autoCapitalize="words"
        autoComplete="name"
      />
      <Label>What you do · optional</Label>
      <Input
        aria-label="What you do"
        placeholder="e.g. Backend"
        value={title}
        onChangeText={(next) => change({ title: next })}
      />
      <Hint>Agents read this for context.</Hint>
    </StepPage>
  );
}
