/*
 * Lays out the profile page. The photo and the status are sent by their own components, so the
 * Save button at the top covers only the texts below them. Those live in the form of
 * `useProfileForm`: each input shows one field and writes back just that field. The same form
 * tells the back button whether anything would be lost.
 */
import { useLocalSearchParams } from 'expo-router';
import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import type { KeyboardAwareScrollViewRef } from 'react-native-keyboard-controller';
import { useWorkspaceValue } from '#/core/workspace/context';
import { timeZone } from '#/platform/locale';
import { PageWithFields } from '#/platform/pageWithFields';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { ErrorLine, Hint, Label } from '#/ui/controls/text';
import { FormFields } from '#/ui/formFields';
import { NavBar } from '#/ui/navBar';
import { createStyles } from '#/ui/theme';
import { useUnsavedBack } from '#/ui/unsavedBack';
import { OwnPhoto } from './profile/ownPhoto';
import { StatusBox } from './profile/statusBox';
import { useProfileForm } from './profile/useProfileForm';

/** How the person appears to everyone in the workspace. */
export function ProfileScreen() {
  const styles = useStyles();
  // With `status=1` in the route the page opens with the status sheet already up.
  const { status } = useLocalSearchParams<{ status?: string }>();
  const email = useWorkspaceValue(({ user }) => user.email);
  // Comes from the member's record and not from the draft, so typing another name leaves the hint
  // below it as it was.
  const handle = useWorkspaceValue(({ me }) => me.handle);
  const { form, texts, type, busy, problem, save } = useProfileForm();
  // While a save is running the changes don't count as unsaved, although the form may still differ
  // from the record.
  const back = useUnsavedBack(form.changed && !busy, form.clear);

  // The problem stands below the form, and the button that saves at the top.
  const scroll = useRef<KeyboardAwareScrollViewRef>(null);
  // Runs when `problem` changes, and clearing it scrolls nowhere. The very same problem scrolls
  // again only if it was cleared in between.
  useEffect(() => {
    if (problem) scroll.current?.scrollToEnd();
  }, [problem]);

  // A name of nothing but spaces keeps Save disabled, because trimming would send it as an empty
  // one. The other texts may be empty.
  return (
    <View style={styles.screen}>
      <NavBar
        title="Your profile"
        sub={email}
        onBack={back}
        actions={
          <Button size="sm" busy={busy} disabled={!texts.name.trim()} onPress={save} style={styles.save}>
            Save
          </Button>
        }
      />
      <PageWithFields ref={scroll} bottomOffset={96} contentContainerStyle={styles.content}>
        <FormFields form={form}>
          <OwnPhoto />
          <Label>Status</Label>
          <StatusBox startsOpen={status === '1'} />
          <Label>Name</Label>
          <Input
            value={texts.name}
            onChangeText={(name) => type({ name })}
            autoCapitalize="words"
            aria-label="Name"
          />
          <Hint>{`People mention you as @${handle}.`}</Hint>
          <Label>What you do · optional</Label>
          <Input
            value={texts.title}
            onChangeText={(title) => type({ title })}
            placeholder="Design lead"
            aria-label="What you do"
          />
          <Label>Pronouns · optional</Label>
          <Input
            value={texts.pronouns}
            onChangeText={(pronouns) => type({ pronouns })}
            autoCapitalize="none"
            placeholder="she/her"
            aria-label="Pronouns"
          />
          <Label>About you · optional</Label>
          <Input
            multiline
            value={texts.about}
            onChangeText={(about) => type({ about })}
            placeholder="What you work on, how you like to work"
            aria-label="About you"
            style={styles.about}
          />
          <Hint>Agents read this for context when you ask them something.</Hint>
          <Label>Time zone</Label>
          <Input
            value={texts.timeZone}
            onChangeText={(zone) => type({ timeZone: zone })}
            autoCapitalize="none"
            autoCorrect={false}
            aria-label="Time zone"
          />
          <Hint>{`Your reminders and due dates use it. This phone is set to ${timeZone()}.`}</Hint>
        </FormFields>
        {problem && <ErrorLine>{problem}</ErrorLine>}
      </PageWithFields>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  save: { marginRight: 8 },
  content: { padding: 16, paddingBottom: 48 },
  about: { minHeight: 90 },
}));
