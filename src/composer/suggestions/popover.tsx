import { ScrollView } from 'react-native';
import { KeepsFocus } from '#/platform/focus';
import { createStyles } from '#/ui/theme';
import { CommandMenu, MentionMenu, RoomMenu } from './menus';
import type { Suggestions } from './useSuggestions';

interface PopoverProps {
  suggestions: Suggestions;
  onMention: (handle: string) => void;
  onRoom: (name: string) => void;
  onCommand: (name: string) => void;
}

/** Floats over the messages, right above the composer. */
export function Popover({ suggestions, onMention, onRoom, onCommand }: PopoverProps) {
  const styles = useStyles();
  return (
    <KeepsFocus style={styles.popover}>
      <ScrollView
        keyboardShouldPersistTaps="always"
        style={styles.scroll}
        contentContainerStyle={styles.menu}
      >
        {suggestions.kind === 'rooms' && <RoomMenu rooms={suggestions.rooms} onPick={onRoom} />}
        {suggestions.kind === 'commands' && <CommandMenu rows={suggestions.rows} onPick={onCommand} />}
        {suggestions.kind === 'mentions' && <MentionMenu options={suggestions.options} onPick={onMention} />}
      </ScrollView>
    </KeepsFocus>
  );
}

const useStyles = createStyles((c) => ({
  popover: {
    position: 'absolute',
    left: 10,
    right: 10,
    bottom: '100%',
    marginBottom: 6,
    borderWidth: 1,
    borderRadius: 16,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
    shadowColor: '#000000',
    shadowOpacity: 0.16,
    shadowRadius: 20,
    shadowOffset: { width: 0, height: 8 },
    elevation: 10,
  },
  scroll: { maxHeight: 300, borderRadius: 15 },
  menu: { paddingBottom: 6 },
}));
