import { type ReactNode, useState } from 'react';
import { Text, View } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import { openInApp } from '#/platform/browser';
import { Pressable, PressableText } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts, radius, type } from '#/ui/tokens';
import { changedFilesLine } from '../words';

/** One record of a task's work, under a line that says what it is. */
export function Panel({ label, children }: { label: string; children: ReactNode }) {
  const styles = usePanelStyles();
  return (
    <View style={styles.panel}>
      <Text style={styles.label}>{label}</Text>
      {children}
    </View>
  );
}

/** Where Markdown begins a list, a heading or the like, which needs a line of its own. */
const BLOCK = /^(?:(?:[-*+]|\d+[.)]|#+)\s|>|```|\|)/;

/** What an agent wrote, with a name before it; nothing without a text. */
export function NamedLine({ name, text }: { name: string; text: string | null | undefined }) {
  if (!text) return null;
  return <Markdown size="small" text={`**${name}**${BLOCK.test(text) ? '\n\n' : ' '}${text}`} />;
}

/** Words that open a web page, or plain words if there is no address. */
export function PageLink({ url, children }: { url: string | null | undefined; children: string }) {
  const styles = usePanelStyles();
  if (!url) return <Text>{children}</Text>;
  return (
    <PressableText role="link" onPress={() => openInApp(url)} style={styles.link}>
      {children}
    </PressableText>
  );
}

/** Tells how many files changed, and names them on demand. */
export function ChangedFiles({ paths = [] }: { paths: readonly string[] | undefined }) {
  const styles = usePanelStyles();
  const [open, setOpen] = useState(false);
  if (paths.length === 0) return null;
  return (
    <>
      <Pressable role="button" aria-expanded={open} hitSlop={10} onPress={() => setOpen(!open)}>
        <Text style={styles.toggle}>{`${open ? 'Hide' : 'Show'} ${changedFilesLine(paths.length)}`}</Text>
      </Pressable>
      {open && (
        <Text selectable style={styles.code}>
          {paths.join('\n')}
        </Text>
      )}
    </>
  );
}

/** The start of a commit's name is enough to tell it. */
export function shortCommit(commit: string): string {
  return commit.slice(0, 10);
}

export const usePanelStyles = createStyles((c) => ({
  list: { gap: 8 },
  panel: { gap: 6, padding: 12, borderRadius: radius.lg, backgroundColor: c.surfaceSunken },
  label: { ...type.label, color: c.textFaint },
  body: { ...type.small, color: c.textBody },
  quiet: { ...type.small, color: c.textMuted },
  link: { textDecorationLine: 'underline' },
  code: { fontFamily: fonts.mono, fontSize: 12, lineHeight: 17, color: c.textBody },
  toggle: { ...type.small, fontWeight: '600', color: c.textMuted },
  /** For a quiet button, whose words then begin where the other lines do. */
  button: { paddingHorizontal: 0 },
  warning: { flexDirection: 'row', gap: 8 },
  warningText: { ...type.small, flex: 1, minWidth: 0, color: c.warningText },
}));
