import { View } from 'react-native';
import type { ReportRequest } from '#/core/server/usage';
import { openInApp } from '#/platform/browser';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Hint } from '#/ui/controls/text';
import { openAfter } from '#/ui/goingOn';
import { useUsageApi } from './useUsageReport';

/** Opens the runs of a report as a table. */
export function ExportButton({ request }: { request: ReportRequest }) {
  const api = useUsageApi();
  const { busy, run } = useBusy();
  // The button is busy until the address is known, not until the person comes back to the app.
  const open = () => openAfter(api.exportLink(request), ({ url }) => void openInApp(url));
  return (
    <View>
      <Button
        variant="secondary"
        icon="download"
        busy={busy}
        onPress={() => run(open, "Couldn't export it.")}
      >
        Export these runs as CSV
      </Button>
      <Hint>
        {request.scope === 'mine'
          ? 'Only your own requests.'
          : 'Never what was asked: a private room is named only to its members.'}
      </Hint>
    </View>
  );
}
