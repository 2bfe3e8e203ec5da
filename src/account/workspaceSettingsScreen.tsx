/*
 * Shows the workspace's settings to an owner and a single line of explanation to everybody else.
 * The name and the purpose are typed into a form and wait for the Save button in the bar, whereas
 * the logo is saved by its own component as soon as it changes. Leaving goes through a guard while
 * typed text is unsaved. A failed save puts its message into the page and scrolls there, and below
 * it stand the people, the custom emoji and the services.
 */
import { useRef } from 'react';
import { View } from 'react-native';
import type { KeyboardAwareScrollViewRef } from 'react-native-keyboard-controller';
import { useWorkspaceValue } from '#/core/workspace/context';
import { PageWithFields } from '#/platform/pageWithFields';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Action, ActionList } from '#/ui/controls/lists';
import { ErrorLine, Hint, Label } from '#/ui/controls/text';
import { FormFields } from '#/ui/formFields';
import { NavBar } from '#/ui/navBar';
import { goBack, openScreen } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { useUnsavedBack } from '#/ui/unsavedBack';
import { CustomEmoji } from './customEmoji/customEmoji';
import { Logo } from './workspaceSettings/logo';
import { Services } from './workspaceSettings/services';
import { useWorkspaceForm } from './workspaceSettings/useWorkspaceForm';

/**
 * The form and its hooks live in a component of their own, so that they run for owners only. A
 * role that changes while the screen is open then swaps one component for the other, and the order
 * of the hooks in each stays the same.
 */
export function WorkspaceSettingsScreen() {
  const styles = useStyles();
  const owner = useWorkspaceValue(({ me }) => me.role === 'owner');
  if (owner) return <Settings />;
  return (
    <View style={styles.screen}>
      <NavBar title="Workspace settings" onBack={goBack} />
      <View style={styles.content}>
        <Hint>Only workspace owners change these.</Hint>
      </View>
    </View>
  );
}

/** What the workspace is called and for, who and what it has. */
function Settings() {
  const styles = useStyles();
  // The saved name, not the one being typed: the line in the bar changes only when the workspace
  // itself does.
  const name = useWorkspaceValue(({ state }) => state.workspace.name);
  // complete compares trimmed text with what is saved. Typing " Harbour " over a saved "Harbour"
  // therefore leaves Save disabled, and so does an empty name, while an emptied purpose may be
  // saved.
  const { form, texts, type, complete, busy, problem, save } = useWorkspaceForm();
  // The guard holds only for changes that aren't being saved already: during a save the form still
  // counts as changed, and without the check on busy going back would be held up then too.
  // form.clear is handed along for giving up what was typed.
  const back = useUnsavedBack(form.changed && !busy, form.clear);
  // Lets the error line bring itself into view when it is laid out. The 200 taken off leaves part
  // of the page visible above it: a line at 900 scrolls the page to 700.
  const scroll = useRef<KeyboardAwareScrollViewRef>(null);

  return (
    <View style={styles.screen}>
      <NavBar
        title="Workspace settings"
        sub={name}
        onBack={back}
        actions={
          <Button size="sm" busy={busy} disabled={!complete} onPress={save} style={styles.save}>
            Save
          </Button>
        }
      />
      <PageWithFields ref={scroll} bottomOffset={96} contentContainerStyle={styles.content}>
        <FormFields form={form}>
          <Logo />
          <Label>Name</Label>
          <Input
            value={texts.name}
            onChangeText={(typed) => type({ name: typed })}
            autoCapitalize="words"
            aria-label="Workspace name"
          />
          <Label>What it's for · optional</Label>
          <Input
            multiline
            value={texts.purpose}
            onChangeText={(purpose) => type({ purpose })}
            aria-label="What it's for"
            style={styles.purpose}
          />
          <Hint>Agents read this for context.</Hint>
        </FormFields>
        {problem && (
          // The button stands at the top, whatever of the long page is in view.
          <View onLayout={({ nativeEvent }) => scroll.current?.scrollTo({ y: nativeEvent.layout.y - 200 })}>
            <ErrorLine>{problem}</ErrorLine>
          </View>
        )}
        <People />
        <CustomEmoji />
        <Services />
      </PageWithFields>
    </View>
  );
}

/**
 * The counts are shown only once the workspace is ready, as in "12 people, 3 agents". Until then
 * the row has its plain name, so that it doesn't give numbers from lists that are still being
 * filled.
 */
function People() {
  const { everybody, code } = useWorkspaceValue((workspace) => ({
    everybody: workspace.state.ready
      ? `${workspace.people.length} people, ${workspace.agents.length} agents`
      : 'People and agents',
    code: workspace.state.workspace.inviteCode ?? '',
  }));
  return (
    <>
      <Label>People</Label>
      <ActionList>
        <Action
          chevron
          icon="users"
          label={everybody}
          sub="Roles, joined, and removing people"
          onPress={() => openScreen('/members')}
        />
        <Action
          chevron
          icon="ticket"
          label="Invite people"
          sub={`Code ${code}`}
          onPress={() => openScreen('/invite')}
        />
      </ActionList>
    </>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  save: { marginRight: 8 },
  content: { padding: 16, paddingBottom: 48 },
  purpose: { minHeight: 70 },
}));
