import { useState } from 'react';
import { Text, View } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import { useLoaded } from '#/core/loaded';
import type { FilePreview } from '#/core/records/files';
import type { Attachment } from '#/core/records/messages';
import { loadText } from '#/core/server/fileText';
import { formatBytes } from '#/core/text/format';
import { WebFrame } from '#/platform/webView';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts, radius, type } from '#/ui/tokens';
import { FileCard, FileHead } from './fileCard';
import { HTML_RENDER_MAX_BYTES, htmlPreviewDoc, previewKindLabel, renderedKind } from './previews';

const LINES = 12;
/** The most characters that a preview shows: some files hardly have any line breaks. */
const CHARACTERS = 800;
const PAGE_WIDTH = 1024;

type Load = (fileId: string) => Promise<FilePreview>;

/**
 * Lists make and drop cards as they scroll, and a card that comes again has its first lines at once. They are kept
 * with the call that loaded them, which belongs to one person in one workspace.
 */
const known = new WeakMap<Load, Map<string, FilePreview>>();

/** How tall each card was: a web page is loaded again each time, and nothing may jump when it comes. */
const heights = new Map<string, number>();

interface TextPreviewCardProps {
  file: Attachment;
  width: number;
  load: Load;
  onPress: () => void;
}

/** A text file with its first lines, or a web page as it looks. */
export function TextPreviewCard(props: TextPreviewCardProps) {
  const { file } = props;
  const page = renderedKind(file) === 'html' && file.size <= HTML_RENDER_MAX_BYTES;
  // By the key, another file starts over and the last one's answer is dropped.
  return <Preview key={`${file.id} ${page} ${file.url}`} {...props} page={page} />;
}

function Preview({ file, width, load, onPress, page }: TextPreviewCardProps & { page: boolean }) {
  const styles = useStyles();
  const [kept] = useState(() => (page ? undefined : known.get(load)?.get(file.url)));
  const fetched = useLoaded(
    kept ? null : file.url,
    async (url) => {
      if (page) return { text: await loadText(url), truncated: false };
      const preview = await load(file.id);
      known.set(load, (known.get(load) ?? new Map()).set(url, preview));
      return preview;
    },
    { fixed: true },
  );
  const preview = kept ?? fetched.value;

  if (preview ? !preview.text && !page : fetched.error) {
    return <FileCard file={file} width={width} onPress={onPress} />;
  }
  const lines = preview?.text.split('\n', LINES + 1) ?? [];
  const start = lines.slice(0, LINES).join('\n');
  const more = page || preview?.truncated || lines.length > LINES || start.length > CHARACTERS;
  const kind = previewKindLabel(file.name);
  const bytes = formatBytes(file.size);
  return (
    <Pressable
      role="button"
      aria-label={`${file.name}, ${kind}, ${bytes}`}
      onPress={onPress}
      onLayout={({ nativeEvent }) => preview && heights.set(file.id, nativeEvent.layout.height)}
      style={({ pressed }) => [
        styles.card,
        pressed && styles.pressed,
        { width, minHeight: preview ? undefined : heights.get(file.id) },
      ]}
    >
      <FileHead file={file} iconSize={32}>
        <Text style={styles.detail}>
          {kind} · {bytes}
        </Text>
      </FileHead>
      {page ? (
        <View aria-hidden style={styles.page}>
          {preview && (
            <WebFrame
              still
              title={file.name}
              source={{ html: htmlPreviewDoc(preview.text, PAGE_WIDTH) }}
              pageWidth={PAGE_WIDTH}
            />
          )}
        </View>
      ) : preview ? (
        <FirstLines text={start.slice(0, CHARACTERS)} markdown={renderedKind(file) === 'markdown'} />
      ) : (
        <View style={[styles.sunken, styles.loading]} />
      )}
      {more && <Text style={styles.more}>{page ? 'Tap to open the page' : 'Tap to see the rest'}</Text>}
    </Pressable>
  );
}

function FirstLines({ text, markdown }: { text: string; markdown: boolean }) {
  const styles = useStyles();
  return (
    <View style={[styles.sunken, styles.text, markdown && styles.markdown]}>
      {markdown ? (
        <Markdown size="small" text={text} />
      ) : (
        // Long lines wrap: a file may consist of a single one.
        <Text numberOfLines={2 * LINES} style={styles.code}>
          {text}
        </Text>
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  card: {
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
    overflow: 'hidden',
  },
  pressed: { backgroundColor: c.surfaceHover },
  detail: { ...type.small, color: c.textFaint },
  page: {
    height: 200,
    borderTopWidth: 1,
    borderTopColor: c.line,
    backgroundColor: '#FFFFFF',
    pointerEvents: 'none',
  },
  sunken: { borderTopWidth: 1, borderTopColor: c.line, backgroundColor: c.surfaceSunken },
  loading: { flexGrow: 1, minHeight: 56 },
  text: { paddingVertical: 8, paddingHorizontal: 12 },
  // Without this, a tap would open a link in the preview and not the file.
  markdown: { maxHeight: 200, overflow: 'hidden', pointerEvents: 'none' },
  code: { fontFamily: fonts.mono, fontSize: 11.5, lineHeight: 16, color: c.textBody },
  more: {
    ...type.small,
    paddingVertical: 7,
    paddingHorizontal: 12,
    borderTopWidth: 1,
    borderTopColor: c.lineFaint,
    color: c.textFaint,
  },
}));
