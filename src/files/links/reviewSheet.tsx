/*
 * A sheet in which a person sets the lifetime and downloads of a pending link and approves it.
 * Whether the place is private isn't known here beforehand: the first approval goes out without a
 * confirmation, and a conflict from the server turns into a warning with a checkbox. Once that is
 * ticked, the next press sends the same terms with the confirmation. The sheet closes when the
 * link's status is no longer pending, whoever decided it.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import type { PublicLink } from '#/core/records/files';
import { isConflict } from '#/core/server/request';
import { useBusy } from '#/ui/busy';
import { CloseWhen } from '#/ui/closeWhen';
import { Button } from '#/ui/controls/button';
import { ErrorLine } from '#/ui/controls/text';
import { Sheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { daysFromNow, LINK_DAYS } from '../publicLinks';
import type { FileLinkTerms } from '../shareApi';
import { Downloads, Lifetime, PrivateWarning } from './terms';

interface ReviewSheetProps {
  /** The link as it stands now. Once anybody has decided about it, the sheet closes. */
  link: PublicLink;
  /**
   * Must reject with the server's own failure. A conflict that is caught or wrapped on the way
   * would never show the warning, and the person couldn't confirm.
   */
  onApprove: (terms: FileLinkTerms) => Promise<void>;
  /** The sheet has gone. */
  onClose: () => void;
}

/** How the link that an agent asked for is to work, before it is approved. */
export function ReviewSheet({ link, onApprove, onClose }: ReviewSheetProps) {
  const { name, version, status, requestedDays } = link;
  const styles = useStyles();
  // Starts from the days that were asked for if they are among the options. A missing number, or
  // one that isn't offered, starts at 7, so that one of the choices isn't left unmatched by a
  // lifetime nobody can see.
  const [days, setDays] = useState<number>(
    LINK_DAYS.find((option) => option.days === requestedDays)?.days ?? 7,
  );
  // Begins with what the request said; later changes to the link don't overwrite the person's
  // choice.
  const [allowDownload, setAllowDownload] = useState(link.allowDownload);
  const [confirmed, setConfirmed] = useState(false);
  const [problem, setProblem] = useState<string>();
  /** Why the server wants the person to confirm. */
  const [warning, setWarning] = useState<string>();
  // Read from the link itself and not from the success of `approve`, so a decision made elsewhere
  // closes the sheet too.
  const decided = status !== 'pending';

  // Finishing without an error doesn't mean that the link was approved, since a conflict ends here
  // quietly as well. Only the link's status tells.
  const approve = async () => {
    const terms = { expiresAt: daysFromNow(days).toISOString(), allowDownload };
    // `confirmPrivate` is sent only after the box was ticked, and otherwise the field is absent.
    // The promise is awaited with its catch, so other failures still reach `run`.
    await onApprove({ ...terms, ...(confirmed && { confirmPrivate: true }) }).catch((failure) => {
      // Anything but a conflict is thrown on and becomes the problem line. Swallowing it would
      // make a failed approval look finished.
      if (!isConflict(failure)) throw failure;
      // The server's words are shown as they are. Setting them also disables the button until the
      // person confirms.
      setWarning(failure.message);
    });
  };

  return (
    <Sheet
      full
      title="Share publicly?"
      sub={name}
      onClose={onClose}
      foot={
        <Approve
          approve={approve}
          decided={decided}
          disabled={warning !== undefined && !confirmed}
          onProblem={setProblem}
        />
      }
      bodyStyle={{ gap: 14 }}
    >
      <CloseWhen now={decided} />
      <Text style={styles.text}>
        Anyone with the link can see version {version} as it is now, with no account. Later versions aren't in
        it.
      </Text>
      <Lifetime days={days} onChange={setDays} />
      <Downloads on={allowDownload} onChange={setAllowDownload} />
      {warning !== undefined && (
        <PrivateWarning text={warning} confirmed={confirmed} onConfirm={setConfirmed} />
      )}
      {problem !== undefined && <ErrorLine style={{ marginTop: 0 }}>{problem}</ErrorLine>}
    </Sheet>
  );
}

interface ApproveProps {
  approve: () => Promise<void>;
  /**
   * Keeps the button busy between the decision and the closing of the sheet, when a second press
   * would approve a link that is no longer pending.
   */
  decided: boolean;
  disabled: boolean;
  onProblem: (problem: string | undefined) => void;
}

/** This button is drawn inside the sheet: if it fails after the sheet has closed, a toast tells. */
function Approve({ approve, decided, disabled, onProblem }: ApproveProps) {
  // The hook is called here and not in `ReviewSheet`, because it has to belong to a component
  // inside the sheet for failures to be told in the right place.
  const { busy, run } = useBusy(onProblem);
  return (
    <Button
      size="lg"
      full
      icon="globe"
      busy={busy || decided}
      disabled={disabled}
      onPress={() => run(approve)}
    >
      Approve and make the link
    </Button>
  );
}

const useStyles = createStyles((c) => ({
  text: { ...type.body, color: c.textBody },
}));
