/*
 * Draws the chips that narrow and order the file list. The component keeps no choice of its own: a
 * press sends a whole new Filters value up through onChange, and the chips light up by the filters
 * that come back as props.
 */
import { View } from 'react-native';
import type { FilePage } from '#/core/records/files';
import { ChipRow, FilterChip } from '#/ui/filterChip';
import { createStyles } from '#/ui/theme';
import { CATEGORY_LABELS, FILE_CATEGORIES } from '../categories';
import { type Filters, SCOPES, type Scope, SORTS, type Sort } from './filters';

interface FilterRowsProps {
  filters: Filters;
  /** The files are those of one conversation: where they come from is settled. */
  inPlace: boolean;
  /** How many files there are of each kind. */
  counts: FilePage['categories'];
  onChange: (filters: Filters) => void;
}

/**
 * Without counts, the empty default hides every kind but the chosen one. That one stays even at
 * zero, so the person can see what narrows the list. A count of 3 is written after the label, a
 * count of 0 is left out.
 */
export function FilterRows({ filters, inPlace, counts = {}, onChange }: FilterRowsProps) {
  const styles = useStyles();
  const { scope, category, sort } = filters;
  // Lays the change over the current filters, so a new order keeps the scope and the kind.
  const change = (changes: Partial<Filters>) => onChange({ ...filters, ...changes });
  return (
    <View style={styles.rows}>
      {!inPlace && (
        <ChipRow>
          {(Object.keys(SCOPES) as Scope[]).map((id) => (
            <FilterChip key={id} {...SCOPES[id]} on={id === scope} onPress={() => change({ scope: id })} />
          ))}
        </ChipRow>
      )}
      <ChipRow>
        <FilterChip label="Any kind" on={category === null} onPress={() => change({ category: null })} />
        {FILE_CATEGORIES.filter((id) => counts[id] || id === category).map((id) => (
          <FilterChip
            key={id}
            label={[CATEGORY_LABELS[id], counts[id] || ''].join(' ').trim()}
            on={id === category}
            onPress={() => change({ category: id })}
          />
        ))}
        <View style={styles.divider} />
        {(Object.keys(SORTS) as Sort[]).map((id) => (
          <FilterChip
            key={id}
            label={SORTS[id]}
            icon={id === sort ? 'chevron-down' : undefined}
            on={id === sort}
            onPress={() => change({ sort: id })}
          />
        ))}
      </ChipRow>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  rows: { gap: 8, paddingBottom: 10 },
  divider: { width: 1, alignSelf: 'stretch', marginVertical: 6, backgroundColor: c.line },
}));
