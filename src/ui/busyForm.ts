import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { useBusy } from './busy';
import { useToast } from './toast';

/**
 * `useBusy` for a screen that shows the `problem` itself. A person who has left the screen reads it in a
 * toast.
 */
export function useBusyForm() {
  const navigation = useNavigation();
  const toast = useToast();
  const [problem, setProblem] = useState<string>();
  const { busy, run } = useBusy((said) => {
    setProblem(said);
    if (said && !navigation.isFocused()) toast.fail(said);
  });
  return { busy, run, problem, forgive: () => setProblem(undefined) };
}
