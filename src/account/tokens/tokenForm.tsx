/*
 * Draws the fields for a new API token and keeps none of their values itself. The draft comes in
 * as a prop, and an edit goes out through onChange holding only the field that changed. Whoever
 * keeps the draft has to merge that piece in and pass the result down again, since the controls
 * show what the draft says. The draft to begin with and the test for whether it can be sent stand
 * here too, beside the fields they speak of.
 */
import { Text, View } from 'react-native';
import type { TokenAccess, TokenArea } from '#/core/records/account';
import { Choice, toggled } from '#/ui/controls/choice';
import { Input } from '#/ui/controls/input';
import { Switch } from '#/ui/controls/switch';
import { Hint, Label } from '#/ui/controls/text';
import { Pills } from '#/ui/pills';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { ACCESS, AREAS, EXPIRY, type Expiry } from './choices';

/**
 * Stops the typing in the name field. The test for a complete draft doesn't look at the length.
 */
const NAME_MAX = 60;

export interface TokenDraft {
  name: string;
  access: TokenAccess;
  /**
   * While this is on, the area pills are hidden and an empty list of areas is no obstacle.
   */
  everyArea: boolean;
  /** In the order in which they were picked. They stay while every area is on. */
  areas: TokenArea[];
  expiry: Expiry;
}

/**
 * Lacks only a name to be complete, because every area is on. The two areas are already picked for
 * when that switch is turned off, so the pills don't open empty.
 */
export const FRESH: TokenDraft = {
  name: '',
  access: 'write',
  everyArea: true,
  areas: ['rooms', 'messages'],
  expiry: '30',
};

/**
 * A name of spaces counts as none. With the name "CLI" and every area off, an empty list gives
 * false and ['rooms'] gives true; with every area on, the list isn't asked about.
 */
export function isComplete({ name, everyArea, areas }: TokenDraft): boolean {
  return name.trim() !== '' && (everyArea || areas.length > 0);
}

interface TokenFormProps {
  draft: TokenDraft;
  /**
   * Gets a part of the draft, such as { access: 'write' }. Putting it in place of the draft
   * instead of merging it would lose the other fields.
   */
  onChange: (changes: Partial<TokenDraft>) => void;
}

export function TokenForm({ draft, onChange }: TokenFormProps) {
  const styles = useStyles();
  const { name, access, everyArea, areas, expiry } = draft;
  return (
    <>
      <Label style={styles.first}>Name</Label>
      <Input
        autoFocus
        value={name}
        onChangeText={(text) => onChange({ name: text })}
        maxLength={NAME_MAX}
        placeholder="Laptop CLI, deploy script…"
        aria-label="Token name"
      />
      <Hint>What it's for, so you know which to revoke later.</Hint>

      <Label>What it can do</Label>
      <View role="radiogroup" aria-label="What it can do" style={styles.choices}>
        {ACCESS.map(({ id, label, detail }) => (
          <Choice
            key={id}
            on={id === access}
            label={label}
            detail={detail}
            onPress={() => onChange({ access: id })}
          />
        ))}
      </View>

      <View style={styles.areas}>
        <View style={styles.areaWords}>
          <Text style={styles.areaTitle}>Every area</Text>
          <Text style={styles.areaText}>Or only the parts of Wickloft you pick.</Text>
        </View>
        <Switch label="Every area" on={everyArea} onChange={(on) => onChange({ everyArea: on })} />
      </View>
      {!everyArea && (
        <Pills
          label="Areas"
          options={AREAS}
          value={areas}
          onPress={(id) => onChange({ areas: toggled(areas, id) })}
        />
      )}

      <Label>Expires</Label>
      <Pills label="Expires" options={EXPIRY} value={expiry} onPress={(id) => onChange({ expiry: id })} />
      {expiry === 'never' && (
        <Hint style={styles.warning}>A token that never expires works until someone revokes it.</Hint>
      )}
    </>
  );
}

const useStyles = createStyles((c) => ({
  first: { marginTop: 4 },
  choices: { gap: 8 },
  areas: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginTop: 18,
    marginBottom: 10,
    marginHorizontal: 2,
  },
  areaWords: { flex: 1, gap: 2 },
  areaTitle: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  areaText: { ...type.small, color: c.textMuted },
  warning: { color: c.warningText },
}));
