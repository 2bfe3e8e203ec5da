/*
 * Draws the form in which a page's title, tags and Markdown are edited. The component keeps none
 * of the text itself: each field shows a value from the draft and hands what is typed to
 * `editor.type`. Saving, leaving and starting over are the editor's work too. A refused save shows
 * up as `conflict` in the draft, which brings up a warning above the page text, with buttons to
 * copy that text or to reload.
 */
import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import type { KeyboardAwareScrollViewRef } from 'react-native-keyboard-controller';
import { copyText } from '#/platform/clipboard';
import { growing } from '#/platform/growing';
import { PageWithFields } from '#/platform/pageWithFields';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { Input } from '#/ui/controls/input';
import { Hint, Label } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { Resumed } from '#/ui/resumed';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts } from '#/ui/tokens';
import type { Draft, Editor } from './draft';
import { useEditorBack } from './editorBack';

interface PageEditorProps {
  draft: Draft;
  editor: Editor;
  /** A bio goes by its person's name. */
  titled: boolean;
}

/** A page's title, tags and Markdown as plain text. */
export function PageEditor({ draft, editor, titled }: PageEditorProps) {
  const styles = useStyles();
  // `from` holds the version this draft counts on from: with `from.version` at 4, the hint at the
  // bottom announces version 5.
  const { title, tags, body, from, dirty, conflict } = draft;
  // The bar's back button goes through this hook, which is told by `dirty` whether there are
  // unsaved edits. Cancel calls `editor.leave` directly.
  const back = useEditorBack(dirty, editor.leave);
  const scroll = useRef<KeyboardAwareScrollViewRef>(null);
  // At the end of a long text the person would not see why a save was refused: that stands further up.
  useEffect(() => {
    // The effect runs when `conflict` changes, not on each render, so a person who types on under
    // the same warning isn't thrown back to the top at every key.
    if (conflict) scroll.current?.scrollTo({ y: 0 });
  }, [conflict]);

  // Save stays off while nothing has changed, and also for a title of nothing but spaces. The page
  // text doesn't scroll by itself: the page around it does, which is why scrolling that page can
  // bring the warning into view from anywhere in a long text.
  return (
    <>
      <NavBar
        title="Edit page"
        onBack={back}
        actions={
          <>
            <Button size="sm" variant="ghost" onPress={editor.leave}>
              Cancel
            </Button>
            <Button
              size="sm"
              icon="check"
              busy={editor.busy}
              disabled={!dirty || !title.trim()}
              onPress={editor.save}
            >
              Save
            </Button>
          </>
        }
      />
      <PageWithFields ref={scroll} bottomOffset={24} contentContainerStyle={styles.page}>
        <Resumed form={{ ...editor, clear: editor.startOver }} />
        <Label style={styles.first}>Title</Label>
        <Input
          aria-label="Title"
          maxLength={120}
          editable={titled}
          value={title}
          onChangeText={(text) => editor.type({ title: text })}
        />
        <Label>Tags</Label>
        <Input
          aria-label="Tags"
          autoCapitalize="none"
          placeholder="Tags, separated by commas"
          value={tags}
          onChangeText={(text) => editor.type({ tags: text })}
        />
        {conflict && <Conflict words={conflict} text={body} onReload={editor.startOver} />}
        <Label>Page text</Label>
        <Input
          multiline
          scrollEnabled={false}
          aria-label="Page text"
          autoCapitalize="sentences"
          placeholder="Markdown. [[Another page]] links to it."
          value={body}
          onChangeText={(text) => editor.type({ body: text })}
          style={[styles.body, growing]}
        />
        <Hint>Saving makes version {from.version + 1}. Earlier ones stay in History.</Hint>
      </PageWithFields>
    </>
  );
}

interface ConflictProps {
  /**
   * Shown as it stands. The editor draws the warning for a non-empty text, so an empty one would
   * count as no conflict.
   */
  words: string;
  /**
   * The page text alone: changes to the title or the tags are not in what gets copied.
   */
  text: string;
  /**
   * The editor passes `startOver` here, the same function that the `Resumed` notice gets as its
   * `clear`.
   */
  onReload: () => void;
}

/** Somebody else saved first. The person can copy their own text before they load the other one. */
function Conflict({ words, text, onReload }: ConflictProps) {
  const styles = useStyles();
  const toast = useToast();
  const { run } = useBusy();
  const copy = async () => {
    // Awaited before the toast, so that a copy that fails is never announced as done: the
    // rejection skips the next line.
    await copyText(text);
    toast.show('Copied your text.');
  };
  // The alert role and the assertive live region have a screen reader speak up at once, since the
  // warning appears away from the field in use.
  return (
    <View role="alert" aria-live="assertive" style={styles.conflict}>
      <Note tone="warn" icon="triangle-alert">
        {words}
      </Note>
      <View style={styles.buttons}>
        <Button size="sm" variant="secondary" icon="copy" onPress={() => run(copy)}>
          Copy my text
        </Button>
        <Button size="sm" variant="secondary" onPress={onReload}>
          Reload the page
        </Button>
      </View>
    </View>
  );
}

const useStyles = createStyles(() => ({
  page: { padding: 16, paddingBottom: 64 },
  first: { marginTop: 0 },
  body: { minHeight: 320, fontFamily: fonts.mono, fontSize: 14, lineHeight: 21 },
  conflict: { gap: 10, marginTop: 16 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
}));
