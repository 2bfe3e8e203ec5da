import { Button } from '#/ui/controls/button';
import { Spinner } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';

interface NotYetProps {
  error: string | undefined;
  onRetry: () => void;
}

/** What there is to show is on its way, or this is why it didn't come. The caller centres it. */
export function NotYet({ error, onRetry }: NotYetProps) {
  if (!error) return <Spinner size={22} />;
  return (
    <>
      <Hint style={{ textAlign: 'center' }}>{error}</Hint>
      <Button size="sm" variant="secondary" onPress={onRetry} style={{ alignSelf: 'center' }}>
        Try again
      </Button>
    </>
  );
}
