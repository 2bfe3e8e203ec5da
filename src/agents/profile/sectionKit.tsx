/*
 * Supplies the building blocks for the sections of the profile: titled groups, notes, choices,
 * switches, checkbox rows and lists of values. They hold no state of their own: the current value
 * comes in as a prop, and a press is reported through a callback, so the control changes only once
 * the caller passes the new value. The small text parts, such as Detail and WholeLabel, are given
 * to rows in place of plain strings to style their text here.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { Loaded } from '#/core/loaded';
import { Button, type ButtonProps } from '#/ui/controls/button';
import { Choice } from '#/ui/controls/choice';
import { Action, ActionList } from '#/ui/controls/lists';
import { Spinner } from '#/ui/controls/marks';
import { Switch } from '#/ui/controls/switch';
import { ErrorLine, Label } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import type { DetailedChoice } from '../vocabulary/choices';
import type { Agent } from './draft';
import { useOwnerName } from './owner';

/**
 * With neither a title nor a sub the head isn't drawn at all, so its bottom margin goes too and
 * the children start at the top of the group.
 */
interface GroupProps {
  title?: string;
  sub?: string;
  children: ReactNode;
}

/** A part of a section, under its name. */
export function Group({ title, sub, children }: GroupProps) {
  const styles = useStyles();
  return (
    <View style={styles.group}>
      {(title || sub) && (
        <View style={styles.head}>
          {title && <Label style={styles.title}>{title}</Label>}
          {sub && <Text style={styles.sub}>{sub}</Text>}
        </View>
      )}
      {children}
    </View>
  );
}

/** What a tab is about, as its first lines. */
export function Intro({ children }: { children: ReactNode }) {
  return <Text style={useStyles().intro}>{children}</Text>;
}

interface LockedNoteProps {
  agent: Agent;
  /** What it is about, such as "its tools". */
  what?: string;
}

/** Says who may change what the viewer may only read. */
export function LockedNote({ agent, what = 'this' }: LockedNoteProps) {
  // Says it in words because the controls themselves can't: a disabled row doesn't tell who could
  // change it.
  const { c } = useTheme();
  const styles = useStyles();
  // When the owner's name comes back null or undefined the sentence reads "Only you and the people
  // they let manage …".
  const owner = useOwnerName(agent) ?? 'you';
  return (
    <View accessible style={styles.locked}>
      <Icon name="lock" size={15} color={c.textMuted} style={styles.lock} />
      <Text style={styles.lockedText}>
        Only {owner} and the people they let manage {agent.displayName} can change {what}.
      </Text>
    </View>
  );
}

/** Stands for a list that hasn't come: a load that failed says so, and never that there is nothing. */
export function NotYet({ error }: Pick<Loaded<unknown>, 'error'>) {
  // Meant for the time before there is a value: an error is shown as its text, and without one the
  // load counts as still running. The caller has to leave this out once the list is there, even if
  // it is empty.
  return error ? <ErrorLine>{error}</ErrorLine> : <Spinner size={16} />;
}

interface RadioListProps<Id extends string> {
  /**
   * A single option can be disabled as well as the whole list; either one is enough to block it.
   */
  options: readonly (DetailedChoice<Id> & { warning?: string })[];
  /**
   * A plain string and not Id, so a stored value that no option knows is allowed. No choice is
   * then on, and any of them can be picked.
   */
  value: string;
  onChange: (id: Id) => void;
  disabled?: boolean;
}

/** One of a few choices, each with what it means. A warning shows once its choice is taken. */
export function RadioList<Id extends string>({ options, value, onChange, disabled }: RadioListProps<Id>) {
  // Pressing the choice that is already on does nothing, so onChange always means a different id.
  // With value "ask", a press on "auto" calls onChange("auto") and a press on "ask" calls nothing.
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View role="radiogroup" style={styles.choices}>
      {options.map(({ id, label, detail, warning, disabled: unavailable }) => (
        <View key={id}>
          <Choice
            on={id === value}
            label={label}
            detail={detail}
            disabled={disabled || unavailable}
            onPress={() => id !== value && onChange(id)}
          />
          {warning && id === value && (
            <View style={styles.warning}>
              <Icon name="shield-alert" size={15} color={c.warningText} style={styles.lock} />
              <Text style={styles.warningText}>{warning}</Text>
            </View>
          )}
        </View>
      ))}
    </View>
  );
}

/**
 * Here the row and its Switch both get `disabled`, so they look and behave alike.
 */
interface SwitchRowProps {
  label: string;
  detail: string;
  checked: boolean;
  onChange: (checked: boolean) => void;
  disabled?: boolean;
}

/**
 * The row itself has no onPress: only the Switch at its end changes the value. The Switch gets the
 * label too, as its own name apart from the row's text.
 */
export function SwitchRow({ label, detail, checked, onChange, disabled }: SwitchRowProps) {
  return (
    <ActionList>
      <Action
        minHeight={64}
        label={label}
        sub={<Detail>{detail}</Detail>}
        disabled={disabled}
        trail={<Switch on={checked} label={label} disabled={disabled} onChange={onChange} />}
      />
    </ActionList>
  );
}

/**
 * Each row carries its own onChange, so one list can mix settings that are stored in different
 * places.
 */
export interface CheckRow {
  id: string;
  label: string;
  detail: string;
  checked: boolean;
  disabled?: boolean;
  /**
   * Gets the state wanted next, not the present one: a press on a row with checked true calls it
   * with false.
   */
  onChange: (checked: boolean) => void;
}

/**
 * Unlike SwitchRow, the whole row is the control here. The ids serve as keys and must differ
 * within one list.
 */
export function CheckRows({ rows }: { rows: readonly CheckRow[] }) {
  return (
    <ActionList>
      {rows.map(({ id, label, detail, checked, disabled, onChange }) => (
        <Action
          key={id}
          minHeight={60}
          label={label}
          sub={<Detail>{detail}</Detail>}
          checked={checked}
          disabled={disabled}
          onPress={() => onChange(!checked)}
        />
      ))}
    </ActionList>
  );
}

/** What can be done with a row, at its end. */
export function RowButton(props: Omit<ButtonProps, 'size' | 'style'>) {
  // The style comes after the spread props and so can't be replaced; alignSelf keeps the button at
  // its own height in the middle of the row instead of stretching.
  return <Button size="sm" variant="secondary" {...props} style={{ alignSelf: 'center' }} />;
}

/** For a row whose label has to be read to its end. */
export function WholeLabel({ children }: { children: ReactNode }) {
  return <Text style={useStyles().wholeLabel}>{children}</Text>;
}

/** What a row means, to its end. */
export function Detail({ children }: { children: ReactNode }) {
  return <Text style={useStyles().detail}>{children}</Text>;
}

/** A command, a folder or a rule among words. */
export function Code({ children }: { children: string }) {
  // Takes a string only, as it is a Text meant to sit inside another Text, where it keeps the line
  // and changes just the font and colour.
  return <Text style={useStyles().code}>{children}</Text>;
}

/** Labels with their values: texts, or elements as they come. The labels of one list differ. */
export function ValueRows({ rows }: { rows: readonly (readonly [label: string, value: ReactNode])[] }) {
  // A string is wrapped in a Text here because React Native allows no bare text in a View. Other
  // values are put in as they are, so a number has to be turned into a string or an element by the
  // caller.
  const styles = useStyles();
  return (
    <ActionList>
      {rows.map(([label, value]) => (
        <View key={label} style={styles.valueRow}>
          <Text style={styles.valueLabel}>{label}</Text>
          <View style={styles.value}>
            {typeof value === 'string' ? <Text style={styles.valueText}>{value}</Text> : value}
          </View>
        </View>
      ))}
    </ActionList>
  );
}

/**
 * The title's margins are set to 0 because the head already spaces its lines with a gap of 6; any
 * margin from Label would add to that.
 */
const useStyles = createStyles((c) => ({
  intro: { ...type.small, marginTop: 20, marginHorizontal: 18, color: c.textMuted },
  group: { paddingHorizontal: 16, marginTop: 24 },
  head: { gap: 6, marginBottom: 10, marginHorizontal: 2 },
  title: { marginTop: 0, marginBottom: 0, marginHorizontal: 0 },
  sub: { ...type.small, color: c.textMuted },
  locked: {
    flexDirection: 'row',
    gap: 10,
    marginTop: 16,
    marginHorizontal: 16,
    paddingVertical: 12,
    paddingHorizontal: 14,
    borderRadius: 14,
    backgroundColor: c.surfaceSunken,
  },
  lock: { marginTop: 1 },
  lockedText: { ...type.small, flex: 1, color: c.textMuted },
  choices: { gap: 8 },
  warning: { flexDirection: 'row', gap: 8, marginTop: 8, marginBottom: 4, marginHorizontal: 14 },
  warningText: { ...type.small, flex: 1, color: c.warningText },
  wholeLabel: {
    fontFamily: fonts.sans,
    fontSize: 16,
    lineHeight: 21,
    fontWeight: '500',
    color: c.textStrong,
  },
  detail: { ...type.small, color: c.textMuted },
  code: { ...type.code, color: c.textStrong },
  valueRow: {
    flexDirection: 'row',
    alignItems: 'baseline',
    gap: 10,
    paddingVertical: 12,
    paddingHorizontal: 14,
  },
  valueLabel: { ...type.small, width: 110, color: c.textMuted },
  value: { flex: 1 },
  valueText: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '500', color: c.textStrong },
}));
