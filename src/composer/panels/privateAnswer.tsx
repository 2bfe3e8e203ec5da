import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { ActivityIndicator, Text } from 'react-native';
import type { Run } from '#/core/records/runs';
import { useWorkspaceNow } from '#/core/workspace/context';
import { hasEnded } from '#/core/workspace/rules';
import { Button } from '#/ui/controls/button';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import type { PrivateAnswer } from '../types';
import { Frame } from './frame';
import { ResultPanel } from './resultPanel';
import { ErrorPanel } from './slashPanel';

interface PrivateAnswerPanelProps {
  answer: PrivateAnswer;
  /** Absent until the workspace has heard of it. */
  run: Run | undefined;
  /** A command stands in the box. */
  inCommand: boolean;
  /** Something else needs the room. */
  folded: boolean;
  onUnfold: () => void;
  /** Puts a text below what is written. */
  onInsert: (text: string) => void;
  /** The same for a draft that comes by itself. */
  onArrive: (text: string, inFront: boolean) => void;
  onClose: () => void;
}

/** What an agent tells the person alone: that it is at work, then its answer or why there is none. */
export function PrivateAnswerPanel({
  answer,
  run,
  inCommand,
  folded,
  onUnfold,
  onInsert,
  onArrive,
  onClose,
}: PrivateAnswerPanelProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const workspace = useWorkspaceNow();
  const toast = useToast();
  const inFront = useIsFocused();
  const { runId, title, mode, done, insertable } = answer;
  const text = run?.ephemeral?.result || undefined;

  // Below a command, the draft would seem a part of it. Until the box is free, it shows like any answer.
  const draft = mode === 'insert' && !inCommand ? text : undefined;
  const arrive = useEffectEvent((arrived: string) => onArrive(arrived, inFront));
  useEffect(() => {
    if (draft !== undefined) arrive(draft);
  }, [draft]);

  if (text !== undefined) {
    if (draft !== undefined) return null;
    return (
      <ResultPanel
        title={done}
        text={text}
        insertable={insertable || mode === 'insert'}
        onUnfold={folded ? onUnfold : undefined}
        onInsert={() => onInsert(text)}
        onClose={onClose}
      />
    );
  }
  if (run && hasEnded(run)) {
    return (
      <ErrorPanel message={run.error || "It couldn't finish. Try again in a moment."} onClose={onClose} />
    );
  }

  const stop = () => {
    workspace().api.cancelRun(runId).catch(toast.fail);
    onClose();
  };
  return (
    <Frame row>
      <ActivityIndicator size={16} color={c.agentInk} />
      <Text numberOfLines={2} style={styles.title}>
        {title}
      </Text>
      <Button size="sm" variant="ghost" onPress={stop}>
        Stop
      </Button>
    </Frame>
  );
}

const useStyles = createStyles((c) => ({
  title: { ...type.body, flex: 1, color: c.textBody },
}));
