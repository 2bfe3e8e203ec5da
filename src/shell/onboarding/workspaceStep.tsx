/*
 * Gets the person into a workspace, by invite code or by creating one. The choice and both texts
 * live in the answers of `setup`, so switching between the cards loses nothing that was typed.
 * `proceed` stores the record that comes back, sends the name from the earlier step and goes on.
 */
import { createApi } from '#/core/server/api';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Option } from './option';
import type { Setup } from './setup';
import { StepPage } from './stepPage';

export function WorkspaceStep({ setup }: { setup: Setup }) {
  const { answers, change, session, error } = setup;
  const { way, inviteCode, workspaceName, name, title } = answers;
  // False for joining and for no choice yet. `ready` keeps the button off in the second case, so
  // `proceed` may take false to mean joining.
  const creating = way === 'create';
  // Looks at the chosen card alone: a workspace name typed earlier doesn't help while joining is
  // chosen. Spaces around a code don't count towards the 6 characters.
  const ready =
    (way === 'join' && inviteCode.trim().length >= 6) || (creating && workspaceName.trim() !== '');

  async function proceed() {
    const me = creating
      ? await setup.createWorkspace(workspaceName.trim())
      : await session.api.joinWorkspace(inviteCode.trim());
    // Stops before anything is stored, since the client below and the later steps need the
    // workspace's id.
    if (!me.workspace) throw new Error();
    // From this record `useSetup` derives the workspace and the client that the later steps use.
    change({ me });
    if (name.trim()) {
      const { server, token } = session.api;
      // `setup.api` can't serve here: it gets the new workspace's id at the next render, while
      // this function still holds the old one.
      const api = createApi(server, token, me.workspace.id);
      // The workspace is theirs all the same, and the name can be mended later.
      await api.updateMe({ name: name.trim(), title: title.trim() }).catch(() => {});
    }
    // Whoever joins skips the teammates step.
    setup.go(creating ? 'teammates' : 'computer');
  }

  return (
    <StepPage
      setup={setup}
      eyebrow="Workspace"
      heading="Join your team, or start one."
      lead="A workspace holds your rooms, people and agents."
      foot={
        <Button full size="lg" disabled={!ready} busy={setup.busy} onPress={() => setup.run(proceed)}>
          {creating ? 'Create workspace' : 'Join workspace'}
        </Button>
      }
    >
      <Option
        on={way === 'join'}
        icon="ticket"
        title="I have an invite code"
        detail="Join a workspace a teammate made."
        onPress={() => change({ way: 'join' })}
      >
        {way === 'join' && (
          <Input
            mono
            autoFocus
            aria-label="Invite code"
            placeholder="XXXX-XXXX"
            value={inviteCode}
            shape={(typed) => typed.toUpperCase()}
            onChangeText={(next) => change({ inviteCode: next })}
            invalid={error !== undefined}
            autoCapitalize="characters"
            autoCorrect={false}
          />
        )}
      </Option>
      <Option
        on={creating}
        icon="plus"
        title="Create a new workspace"
        detail="You'll be its owner."
        onPress={() => change({ way: 'create' })}
      >
        {creating && (
          <Input
            autoFocus
            aria-label="Workspace name"
            placeholder="Workspace name"
            value={workspaceName}
            onChangeText={(next) => change({ workspaceName: next })}
          />
        )}
      </Option>
    </StepPage>
  );
}
