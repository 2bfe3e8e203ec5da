import type { ReactNode } from 'react';
import { Text } from 'react-native';
import { createStyles } from './theme';
import { fonts, type } from './tokens';

interface RowNameProps {
  name: string;
  handle?: string;
  /** Marks behind the name. They stay when a long name is cut. */
  children?: ReactNode;
}

/** The name of a row that says more than the name. */
export function RowName({ name, handle, children }: RowNameProps) {
  const styles = useStyles();
  return (
    <>
      <Text numberOfLines={1} style={styles.name}>
        {name}
        {handle ? <Text style={styles.handle}> @{handle}</Text> : null}
      </Text>
      {children}
    </>
  );
}

const useStyles = createStyles((c) => ({
  name: {
    flexShrink: 1,
    fontFamily: fonts.sans,
    fontSize: 16,
    lineHeight: 20,
    fontWeight: '600',
    color: c.textStrong,
  },
  handle: { ...type.meta, fontWeight: '400', color: c.textFaint },
}));
