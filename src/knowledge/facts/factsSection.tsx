/*
 * Lists the facts of a page under a heading with their count, and opens the sheets that add, edit
 * or review one. A card reports which sheet it wants, useFactSheet remembers that together with
 * the fact, and the sheet is drawn beside the list. Once something has been sent, onChanged lets
 * the owner load the page again, and the new entries come back in as props. Those same entries
 * then tell whether the open sheet still shows the current fact.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { KnowledgeFact } from '#/core/records/knowledge';
import { Button } from '#/ui/controls/button';
import { GradualRows } from '#/ui/gradualRows';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { Fact } from './fact';
import { AddFactSheet, EditFactSheet } from './factSheets';
import { ReviewLog } from './reviewLog';
import { ReviewSheet } from './reviewSheet';
import type { FactSheet } from './typed';

interface FactsSectionProps {
  pageId: string;
  entries: readonly KnowledgeFact[];
  /** Whether the member may edit the page. */
  canEdit: boolean;
  onChanged: () => void;
}

/** The facts of a page: what people rely on, and who keeps it checked. */
export function FactsSection({ pageId, entries, canEdit, onChanged }: FactsSectionProps) {
  const styles = useStyles();
  const { c } = useTheme();
  const [adding, setAdding] = useState(false);
  // Facts that are due are part of the total as well: five facts of which two are due read "5 kept
  // checked · 2 due".
  const due = entries.filter(({ review }) => review === 'due').length;
  const { sheet, open } = useFactSheet(entries, onChanged);
  // Without facts, the section is shown just to those who can add one. The sheets stand outside
  // that condition, so an open one doesn't vanish along with the list.
  return (
    <>
      {(entries.length > 0 || canEdit) && (
        <View style={styles.section}>
          <View style={styles.head}>
            <Icon name="circle-check" size={18} color={c.textMuted} />
            <Text role="heading" aria-level={2} style={styles.title}>
              Facts
            </Text>
            <Text numberOfLines={1} style={styles.count}>
              {entries.length > 0 ? `${entries.length} kept checked` : 'None yet'}
              {due > 0 && ` · ${due} due`}
            </Text>
            {canEdit && (
              <Button size="sm" variant="secondary" icon="plus" onPress={() => setAdding(true)}>
                Add
              </Button>
            )}
          </View>
          <GradualRows
            items={entries}
            keyOf={({ id }) => id}
            draw={(fact) => <Fact fact={fact} canEdit={canEdit} onOpen={(name) => open(name, fact)} />}
          />
        </View>
      )}
      {sheet}
      {adding && (
        <AddFactSheet pageId={pageId} entries={entries} onSent={onChanged} onClose={() => setAdding(false)} />
      )}
    </>
  );
}

interface Opened {
  name: FactSheet;
  /**
   * The fact as it was when the sheet was opened, and not the current one; the comparison in
   * useFactSheet depends on that.
   */
  fact: KnowledgeFact;
}

/** The one open sheet of a fact. It goes when somebody else changes the fact, which nobody should confirm unseen. */
function useFactSheet(entries: readonly KnowledgeFact[], onChanged: () => void) {
  const [opened, setOpened] = useState<Opened>();
  const open = (name: FactSheet, fact: KnowledgeFact) => setOpened({ name, fact });
  // Comes after the only hook here, so leaving early doesn't change the order of hooks.
  if (!opened) return { sheet: null, open };

  const { name, fact } = opened;
  // True when the fact is no longer in the list, and also when it is there with another updatedAt.
  // Comparing the id alone would miss a changed text, and the member would confirm words that they
  // haven't seen.
  const outdated = !entries.some(({ id, updatedAt }) => id === fact.id && updatedAt === fact.updatedAt);
  const onClose = () => setOpened(undefined);
  if (name === 'log') return { sheet: <ReviewLog fact={fact} outdated={outdated} onClose={onClose} />, open };

  // Both forms take the same props, so just the component is chosen. Any name other than 'log' and
  // 'review' ends up at the edit form, which a new kind of sheet has to take into account.
  const Form = name === 'review' ? ReviewSheet : EditFactSheet;
  return { sheet: <Form fact={fact} outdated={outdated} onSent={onChanged} onClose={onClose} />, open };
}

const useStyles = createStyles((c) => ({
  section: { gap: 10, marginTop: 10, paddingTop: 18, borderTopWidth: 1, borderColor: c.lineFaint },
  head: { minHeight: 34, flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { fontFamily: fonts.sans, fontSize: 17, fontWeight: '700', color: c.textStrong },
  count: { ...type.small, flex: 1, color: c.textMuted },
}));
