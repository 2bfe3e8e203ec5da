import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { useOfferedHold } from '#/ui/pressable';
import { useSelectable } from '#/ui/selectable';
import { SidewaysScroll } from '#/ui/sidewaysScroll';
import { scaled } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { useMarkdownStyles } from './pen';

const LANGUAGES = {
  TypeScript: ['ts', 'typescript', 'tsx'],
  JavaScript: ['js', 'javascript', 'jsx'],
  Python: ['py', 'python'],
  Go: ['go', 'golang'],
  Rust: ['rs', 'rust'],
  SQL: ['sql'],
  JSON: ['json'],
  YAML: ['yaml', 'yml'],
  Shell: ['sh', 'bash', 'shell', 'zsh'],
  HTML: ['html', 'xml'],
  CSS: ['css'],
  Markdown: ['md', 'markdown'],
  Diff: ['diff', 'patch'],
  'Plain text': ['text', 'txt', 'plaintext'],
};

/** What code blocks are called, by the word after their fence. */
const CODE_LABELS: ReadonlyMap<string, string> = new Map(
  Object.entries(LANGUAGES).flatMap(([label, words]) => words.map((word) => [word, label] as const)),
);

/** The label for a fence's info string: "sh title=x" gives "Shell", an unknown language its own word. */
export function codeLabel(info: string | undefined): string {
  const word = info?.trim().split(/\s/, 1)[0] ?? '';
  return CODE_LABELS.get(word.toLowerCase()) ?? word;
}

interface CodeBlockProps {
  code: string;
  info?: string;
  scale: number;
  style?: StyleProp<ViewStyle>;
}

/** Code as it was written: long lines scroll sideways. */
export function CodeBlock({ code, info, scale, style }: CodeBlockProps) {
  const styles = useMarkdownStyles();
  const label = codeLabel(info);
  const held = useOfferedHold();
  const selectable = useSelectable();
  return (
    <View style={[styles.codeBlock, style]}>
      {label ? (
        <Text aria-label={`${label} code`} style={styles.codeLabel}>
          {label}
        </Text>
      ) : null}
      {/* Another text in the same place starts at its left edge again. */}
      <SidewaysScroll key={code} contentContainerStyle={styles.codeArea}>
        <Text {...held} selectable={selectable} style={[scaled(CODE, scale), styles.code]}>
          {code}
        </Text>
      </SidewaysScroll>
    </View>
  );
}

const CODE = { fontFamily: fonts.mono, fontSize: 12, lineHeight: 18 };
