/*
 * Offers the two edit policies of a page as a radio group. It holds no state: the caller passes
 * the current policy and stores the one that is tapped.
 */
import { View } from 'react-native';
import type { KnowledgePage } from '#/core/records/knowledge';
import { Choice } from '#/ui/controls/choice';
import { Label } from '#/ui/controls/text';

/**
 * Derived from the page record, so that the choices can't drift away from the values a page may
 * have.
 */
type EditPolicy = KnowledgePage['editPolicy'];

interface PolicyChoicesProps {
  /** Who looks after the page, as a word within a sentence. */
  owner: string;
  value: EditPolicy;
  onChange: (value: EditPolicy) => void;
}

export function PolicyChoices({ owner, value, onChange }: PolicyChoicesProps) {
  // With `owner` given as "Ana", the second label reads "Only Ana and workspace owners".
  return (
    <View>
      <Label>Who can edit it</Label>
      <View role="radiogroup" aria-label="Who can edit it" style={{ gap: 8 }}>
        <Choice
          on={value === 'members'}
          label="Everyone who can see it"
          detail="Like a wiki: anyone may fix what's out of date."
          onPress={() => onChange('members')}
        />
        <Choice
          on={value === 'owners'}
          label={`Only ${owner} and workspace owners`}
          detail="Others read it; agents still propose edits for approval."
          onPress={() => onChange('owners')}
        />
      </View>
    </View>
  );
}
