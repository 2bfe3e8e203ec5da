/*
 * Draws the form for a bio that is being edited, with one field for each entry of SECTIONS and
 * then Cancel and Save. It holds no text itself: a keystroke goes out through onType, and the
 * changed text comes back in through texts. Typing therefore shows up only if the owner of the
 * draft takes the change in and draws again.
 */
import { View } from 'react-native';
import { growing } from '#/platform/growing';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Hint, Label } from '#/ui/controls/text';
import { Resumed } from '#/ui/resumed';
import { SECTIONS, type Texts } from './sections';

interface BioEditorProps {
  texts: Texts;
  busy: boolean;
  /** The editor opened with what was typed before. */
  resumed: boolean;
  /**
   * Gets just the section that was typed in, such as { goals: 'Ship it' }, so the receiver must
   * merge it into the other texts and not replace them.
   */
  onType: (texts: Partial<Texts>) => void;
  onStartOver: () => void;
  onCancel: () => void;
  onSave: () => void;
}

export function BioEditor({ texts, busy, resumed, onType, onStartOver, onCancel, onSave }: BioEditorProps) {
  return (
    <View style={{ gap: 18 }}>
      <Resumed form={{ resumed, busy, clear: onStartOver }} />
      {SECTIONS.map(({ key, heading, hint }) => (
        <View key={key} style={{ gap: 8 }}>
          <Label style={{ marginVertical: 0 }}>{heading}</Label>
          <Hint style={{ marginTop: 0 }}>{hint}</Hint>
          <Input
            multiline
            scrollEnabled={false}
            aria-label={heading}
            maxLength={20_000}
            value={texts[key]}
            onChangeText={(text) => onType({ [key]: text })}
            style={[{ minHeight: key === 'more' ? 90 : 120 }, growing]}
          />
        </View>
      ))}
      <Hint style={{ marginTop: 0 }}>Everyone in the workspace, and their agents, can read it.</Hint>
      <View style={{ flexDirection: 'row', gap: 8 }}>
        <Button variant="ghost" onPress={onCancel}>
          Cancel
        </Button>
        <Button icon="check" busy={busy} onPress={onSave} style={{ flex: 1 }}>
          Save
        </Button>
      </View>
    </View>
  );
}
