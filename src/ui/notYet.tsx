import { Button } from './controls/button';
import { Spinner } from './controls/marks';
import { Hint } from './controls/text';

interface NotYetProps {
  /** Why it didn't come. */
  error: string | undefined;
  /** Absent when another try would change nothing. */
  onRetry?: () => void;
}

/** Stands where a screen's content will be: a spinner, or why loading failed. The caller centres it. */
export function NotYet({ error, onRetry }: NotYetProps) {
  if (!error) return <Spinner size={22} />;
  return (
    <>
      <Hint style={{ textAlign: 'center' }}>{error}</Hint>
      {onRetry && (
        <Button size="sm" variant="secondary" onPress={onRetry} style={{ alignSelf: 'center' }}>
          Try again
        </Button>
      )}
    </>
  );
}
