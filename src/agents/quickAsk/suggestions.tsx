/*
 * Lists at most five questions to start from, those asked before ahead of the agent's own. The
 * asked flag from suggestedQuestions picks the icon that tells the two kinds apart.
 */
import { Text, View } from 'react-native';
import { Label } from '#/ui/controls/text';
import { AgentMark } from '#/ui/glyphs';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { suggestedQuestions } from './asked';

interface SuggestionsProps {
  /** What was asked last. */
  questions: string[];
  /** What the agent suggests. */
  starters: string[] | undefined;
  disabled: boolean;
  /**
   * Gets the whole text, even where the row cuts it to one line.
   */
  onPick: (question: string) => void;
}

/** Questions to begin with. Pressed, one goes into the field and isn't sent yet. */
export function Suggestions({ questions, starters, disabled, onPick }: SuggestionsProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // Duplicates are already gone from this list, which is why the text can serve as the key.
  const suggestions = suggestedQuestions(questions, starters);
  // Without this the label would stand above nothing.
  if (suggestions.length === 0) return null;
  // The label goes by the earlier questions alone: one of those followed by four starters still
  // reads "Recent".
  return (
    <View>
      <Label style={styles.label}>{questions.length > 0 ? 'Recent' : 'Try'}</Label>
      {suggestions.map(({ text, asked }) => (
        <Pressable
          key={text}
          role="button"
          disabled={disabled}
          onPress={() => onPick(text)}
          style={({ pressed }) => [styles.suggestion, pressed && styles.pressed]}
        >
          {asked ? (
            <Icon name="history" size={17} color={c.textFaint} />
          ) : (
            <AgentMark size={17} color={c.agentInk} />
          )}
          <Text numberOfLines={1} style={styles.text}>
            {text}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

/**
 * The margin of -8 and the padding of 10 leave the content 2 in from the edge, while the pressed
 * background reaches 8 beyond it.
 */
const useStyles = createStyles((c) => ({
  label: { marginTop: 4, marginBottom: 4 },
  suggestion: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 44,
    marginHorizontal: -8,
    paddingHorizontal: 10,
    borderRadius: 12,
  },
  pressed: { backgroundColor: c.surfaceHover },
  text: { flex: 1, fontFamily: fonts.sans, fontSize: 15, color: c.textBody },
}));
