import { Text, View } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import { RunTicket } from '#/content/runs/runTicket';
import type { AutomationRun } from '#/core/records/integrations';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { openMessage } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

/** What came of a run, or how it is going. */
export function RunDetails({ run }: { run: AutomationRun }) {
  const { status, skipReason, error, output, payload, replyMessageId, threadRootId, roomId } = run;
  const styles = useStyles();
  const work = useWorkspaceValue(({ state }) => state.runs.get(run.runId ?? ''));
  return (
    <View style={styles.details}>
      {status === 'pending' && work && <RunTicket run={work} />}
      {skipReason && <Text style={styles.text}>Skipped: {skipReason}</Text>}
      {error && <Text style={[styles.text, styles.error]}>{error}</Text>}
      {output && <Markdown text={output} size="small" />}
      {status === 'completed' && !output && <Text style={styles.text}>It finished without an answer.</Text>}
      {payload != null && (
        <View style={styles.payload}>
          <Text style={styles.faint}>What set it off sent:</Text>
          <Text selectable style={styles.code}>
            {typeof payload === 'string' ? payload : JSON.stringify(payload, null, 2)}
          </Text>
        </View>
      )}
      <View style={styles.foot}>
        {replyMessageId && (
          <Button
            variant="secondary"
            size="sm"
            icon="message-square"
            onPress={() => openMessage(roomId, replyMessageId, threadRootId)}
          >
            Open its answer
          </Button>
        )}
        {run.trigger === 'trial' && <Text style={styles.faint}>A trial: its answer is kept here only.</Text>}
        <Text style={styles.faint}>Revision {run.revision}</Text>
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  details: { gap: 10, paddingBottom: 14, paddingHorizontal: 16 },
  text: { ...type.small, color: c.textMuted },
  error: { color: c.dangerText },
  faint: { ...type.meta, color: c.textFaint },
  payload: { gap: 6 },
  code: {
    fontFamily: fonts.mono,
    fontSize: 12.5,
    lineHeight: 18,
    padding: 12,
    borderRadius: 12,
    color: c.textBody,
    backgroundColor: c.surfaceSunken,
  },
  foot: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
}));
