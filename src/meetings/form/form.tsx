/*
 * Shows a form in two steps, first the time of a meeting and then its guests, for a new meeting or
 * one that exists. Both steps and their feet share one form object made here, so the entries stay
 * while the person goes back and forth. A single flag switches the title line, the back button,
 * the fields and the foot together, and saving starts from the second foot.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { Meeting } from '#/core/records/meetings';
import { PageWithFields } from '#/platform/pageWithFields';
import { useBackAction } from '#/ui/backAction';
import { FormFields } from '#/ui/formFields';
import { NavBar } from '#/ui/navBar';
import { createStyles } from '#/ui/theme';
import { useUnsavedBack } from '#/ui/unsavedBack';
import { useMeetingForm } from './useMeetingForm';
import { useSave } from './useSave';
import { WhenFoot, WhenStep } from './when/whenStep';
import { WhoFoot, WhoStep } from './who/whoStep';

interface FormProps {
  /** The meeting to change, if any. */
  meeting?: Meeting;
  /** Where it is held. */
  roomId: string | undefined;
}

/** Asks when a huddle is, and then who comes. */
export function Form({ meeting, roomId }: FormProps) {
  const styles = useStyles();
  const form = useMeetingForm(meeting, roomId);
  const { busy: saving, save } = useSave(form);
  // `useSave` stays busy after a success, so the guard for unsaved changes stays off while the
  // screen closes.
  const busy = saving || form.kept.busy;
  const [second, setSecond] = useState(false);
  const backToWhen = () => setSecond(false);
  // The guard is on only in the first step. In the second, going back just leads to the first, and
  // nothing is lost by that.
  const back = useUnsavedBack(!second && form.kept.changed && !busy, form.kept.clear);
  useBackAction(second, backToWhen);

  return (
    <>
      <NavBar
        title={meeting ? 'Edit huddle' : 'Schedule a huddle'}
        sub={second ? 'Step 2 of 2 · Who' : 'Step 1 of 2 · When'}
        backIcon={second ? 'chevron-left' : 'x'}
        onBack={second ? backToWhen : back}
      />
      <View aria-hidden style={styles.progress}>
        <View style={[styles.bar, styles.reached]} />
        <View style={[styles.bar, second && styles.reached]} />
      </View>
      <PageWithFields
        // Each step begins at its top.
        key={String(second)}
        bottomOffset={100}
        contentContainerStyle={styles.content}
      >
        <FormFields form={form.kept}>
          {second ? <WhoStep form={form} onWhen={backToWhen} /> : <WhenStep form={form} />}
        </FormFields>
      </PageWithFields>
      {second ? (
        <WhoFoot form={form} busy={busy} onSave={save} />
      ) : (
        <WhenFoot form={form} onNext={() => setSecond(true)} />
      )}
    </>
  );
}

/**
 * `reached` has to follow `bar` in a style list, since the later background colour wins.
 */
const useStyles = createStyles((c) => ({
  progress: { flexDirection: 'row', gap: 6, paddingVertical: 8, paddingHorizontal: 16 },
  bar: { flex: 1, height: 3, borderRadius: 1.5, backgroundColor: c.line },
  reached: { backgroundColor: c.success },
  content: { paddingTop: 8, paddingHorizontal: 16, paddingBottom: 32 },
}));
