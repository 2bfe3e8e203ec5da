/*
 * Draws a button and, for some, asks before it acts. A press either runs the given press at once
 * or opens a sheet, whose confirming button runs that same press.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { ElementOf } from '#/core/records/blocks';
import { Button } from '#/ui/controls/button';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import type { ElementProps } from './types';

export function ButtonElement({ element, disabled, busy, press }: ElementProps<'button'>) {
  const { text, style, url, copy, confirm } = element;
  const [asking, setAsking] = useState(false);
  // A danger button asks even without a confirm of its own. One with a url or something to copy
  // acts at once, even if it has a confirm.
  const asks = Boolean(confirm || style === 'danger') && !url && !copy;
  return (
    <>
      <Button
        size="sm"
        variant={style === 'primary' || style === 'danger' ? style : 'secondary'}
        icon={url ? 'external-link' : undefined}
        disabled={disabled}
        busy={busy}
        onPress={asks ? () => setAsking(true) : press}
      >
        {text}
      </Button>
      {asking && (
        <Sheet title={confirm?.title || `${text}?`} wholeTitle onClose={() => setAsking(false)}>
          <Confirmation element={element} onConfirm={press} />
        </Sheet>
      )}
    </>
  );
}

/**
 * The action is handed to close, while cancelling closes with nothing to run. Each wording has a
 * fallback: a danger button "Delete" without a confirm shows "Delete?", "Are you sure?", "Delete"
 * and "Cancel".
 */
function Confirmation({ element, onConfirm }: { element: ElementOf<'button'>; onConfirm: () => void }) {
  const { text, style, confirm } = element;
  const styles = useStyles();
  const { close } = useSheet();
  return (
    <View style={styles.body}>
      <Text style={styles.text}>{confirm?.text || 'Are you sure?'}</Text>
      <Button full variant={style === 'danger' ? 'danger' : 'primary'} onPress={() => close(onConfirm)}>
        {confirm?.confirm || text}
      </Button>
      <Button full variant="ghost" onPress={() => close()}>
        {confirm?.deny || 'Cancel'}
      </Button>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  body: { gap: 8 },
  text: { ...type.body, color: c.textBody, marginBottom: 8 },
}));
