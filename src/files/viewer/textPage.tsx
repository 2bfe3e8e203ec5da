/*
 * Loads a text file by its address and picks a way to draw it by the ending of its name. Files
 * over the size limit are never loaded and get a card with a note, as do those that fail to load.
 * Web pages and Markdown come with a button that switches to their source. That source is drawn
 * with the same numbered lines as any file whose ending has no case of its own.
 */
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { htmlPreviewDoc } from '#/conversations/attachments/previews';
import { useLoaded } from '#/core/loaded';
import { loadText } from '#/core/server/fileText';
import { MarkdownPiece } from '#/knowledge/page/pageBody';
import { piecesOf } from '#/knowledge/text/pieces';
import { LongList } from '#/platform/longList';
import { WebFrame } from '#/platform/webView';
import { Button } from '#/ui/controls/button';
import { createStyles, DarkColours } from '#/ui/theme';
import { extension } from '../categories';
import type { ViewedFile } from '../viewerHandoff';
import { Card } from './card';
import { CsvTable } from './csvTable';
import { Lines } from './lines';
import { Waiting } from './waiting';

/**
 * The note below names this limit in words, so the two have to change together. A file of exactly
 * 2,097,152 bytes is still loaded.
 */
const MOST_BYTES = 2 * 1024 * 1024;

/** A text as what it is written for: a page, formatted text, a table or numbered lines. */
export function TextPage({ file }: { file: ViewedFile }) {
  const tooLarge = file.size > MOST_BYTES;
  // Hooks have to run in the same order on each draw, so this one stands before the first return
  // and gets null instead of an address when the file is too large.
  const { value: text, error } = useLoaded(tooLarge ? null : file.url, loadText, { fixed: true });
  if (tooLarge) {
    const note = 'Too large to show here (over 2 MB). Share it to open it in another app.';
    return <Card file={file} note={note} />;
  }
  // Compared with undefined, since an empty string is a loaded text too and goes on to be drawn.
  if (text === undefined) return error ? <Card file={file} note="Couldn't load it." /> : <Waiting />;

  switch (extension(file.name)) {
    case 'html':
    case 'htm':
      return (
        <Toggled text={text} toSource="Show source" toFormatted="Show page">
          <WebFrame title={file.name} source={{ html: htmlPreviewDoc(text) }} style={PAPER} />
        </Toggled>
      );
    case 'md':
    case 'markdown':
      return (
        <Toggled text={text} toSource="Show raw text" toFormatted="Show formatted">
          <FormattedText text={text} />
        </Toggled>
      );
    case 'csv':
      return <CsvTable text={text} separator="," />;
    case 'tsv':
      return <CsvTable text={text} separator={'\t'} />;
    default:
      return <Lines text={text} />;
  }
}

/** Web pages that name no background colour count on white. */
const PAPER = { flex: 1, backgroundColor: '#FFFFFF' };

/**
 * Both labels name what a press leads to, not what is shown now.
 */
interface ToggledProps {
  text: string;
  toSource: string;
  toFormatted: string;
  children: ReactNode;
}

/** Formatted text, or its source when asked. */
function Toggled({ text, toSource, toFormatted, children }: ToggledProps) {
  const styles = useStyles();
  // Starts with the formatted view. The source takes the place of the children, so they are
  // unmounted, and a web page starts anew when the person comes back to it.
  const [source, setSource] = useState(false);
  return (
    <View style={styles.page}>
      <DarkColours>
        <View style={styles.toggle}>
          <Button size="sm" variant="ghost" onPress={() => setSource(!source)}>
            {source ? toFormatted : toSource}
          </Button>
        </View>
      </DarkColours>
      {source ? <Lines text={text} /> : children}
    </View>
  );
}

/** Only what is in view: a text may have thousands of paragraphs. */
function FormattedText({ text }: { text: string }) {
  // An index will do as the key below, because the pieces are cut from one text and are not moved
  // about one by one.
  const styles = useStyles();
  return (
    <View style={styles.formatted}>
      <LongList
        data={piecesOf(text)}
        keyExtractor={(_, index) => String(index)}
        estimatedItemSize={1500}
        renderItem={({ item }) => <MarkdownPiece piece={item} />}
        style={{ flex: 1 }}
        contentContainerStyle={{ padding: 18 }}
      />
    </View>
  );
}

const useStyles = createStyles((c) => ({
  page: { flex: 1 },
  toggle: { flexDirection: 'row', justifyContent: 'flex-end', paddingHorizontal: 8, paddingBottom: 4 },
  formatted: { flex: 1, backgroundColor: c.surfaceRoom },
}));
