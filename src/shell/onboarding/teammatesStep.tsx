/*
 * Invites others to the workspace, by email where it can send mail, and by a code to pass on in
 * either case. The typed addresses live in the answers of `setup`, and the foot follows from them:
 * with at least one usable address it offers to send or to skip, otherwise just to continue. Every
 * way out leads to the computer step. Sending and sharing go through `setup.run`, so that a
 * failure shows on this page.
 */
import { Text, View } from 'react-native';
import { invitesSent } from '#/account/invite/invitations';
import { plural } from '#/core/text/format';
import { shareText } from '#/platform/share';
import { Avatar } from '#/ui/controls/avatar';
import { Button, IconButton } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Label } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts } from '#/ui/tokens';
import type { Setup } from './setup';
import { StepPage } from './stepPage';

const ADDRESS = /.@.+\../;

export function TeammatesStep({ setup }: { setup: Setup }) {
  const toast = useToast();
  const { answers, workspace, api } = setup;
  // A missing workspace or missing capabilities count as no mail, which leaves the code as the way
  // to invite.
  const byMail = workspace?.capabilities?.mail ?? false;
  const valid = byMail
    ? answers.emails.map((email) => email.trim()).filter((email) => ADDRESS.test(email))
    : [];
  const proceed = () => setup.go('computer');

  // The toast is made from what the server answered, so it has to wait for the request. If that
  // fails, there is neither a toast nor a move to the next step.
  async function invite() {
    toast.show(invitesSent(await api.sendInvites(valid)));
    proceed();
  }

  return (
    <StepPage
      setup={setup}
      eyebrow="Teammates"
      heading={`Who else is in ${workspace?.name || 'it'}?`}
      lead={
        byMail
          ? "They'll get an email with the invite code."
          : 'Share the code: they create an account on this server, then enter it.'
      }
      foot={
        valid.length > 0 ? (
          <>
            <Button full size="lg" busy={setup.busy} onPress={() => setup.run(invite)}>
              {`Send ${plural(valid.length, 'invite')}`}
            </Button>
            <Button full variant="ghost" onPress={proceed}>
              Skip for now
            </Button>
          </>
        ) : (
          <Button full size="lg" onPress={proceed}>
            Continue
          </Button>
        )
      }
    >
      {byMail && <Addresses setup={setup} />}
      <InviteCode setup={setup} />
    </StepPage>
  );
}

/**
 * The list starts with the two empty rows that `useSetup` puts in the answers. Rows that stay
 * empty do no harm, since `valid` leaves them out.
 */
function Addresses({ setup }: { setup: Setup }) {
  const styles = useStyles();
  const { answers, change } = setup;
  // Never changed in place: each edit hands `change` a new array, as React state needs. Typing "b"
  // into row 1 of ["a", ""] gives ["a", "b"].
  const { emails } = answers;
  return (
    <View style={styles.rows}>
      {emails.map((email, row) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: rows are only ever added at the end.
        <View key={row} style={styles.row}>
          <Avatar name={email.trim().split('@', 1)[0] || '?'} size={36} />
          <Input
            aria-label={`Teammate ${row + 1} email`}
            placeholder="sam@your-team.com"
            value={email}
            onChangeText={(next) =>
              change({ emails: emails.map((other, index) => (index === row ? next : other)) })
            }
            keyboardType="email-address"
            autoCapitalize="none"
            autoCorrect={false}
            style={styles.field}
          />
        </View>
      ))}
      <Button
        size="sm"
        variant="ghost"
        icon="plus"
        onPress={() => change({ emails: [...emails, ''] })}
        style={styles.more}
      >
        Add another
      </Button>
    </View>
  );
}

function InviteCode({ setup }: { setup: Setup }) {
  const styles = useStyles();
  const { workspace, server } = setup;
  // Names the server too, because the code is of use only to someone with an account there.
  const message = `Join ${workspace?.name} on Wickloft (${server}). Invite code: ${workspace?.inviteCode}`;
  return (
    <>
      <Label>The code</Label>
      <View style={styles.codeBox}>
        <Text selectable style={styles.code}>
          {workspace?.inviteCode}
        </Text>
        <IconButton
          dark
          icon="share-2"
          label="Share the code"
          onPress={() => setup.run(() => shareText({ message }))}
        />
      </View>
    </>
  );
}

/**
 * The fields start 48 from the left, an avatar of 36 and a gap of 12, so the margin of `more`
 * depends on both.
 */
const useStyles = createStyles((c) => ({
  rows: { gap: 10 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  field: { flex: 1 },
  // Lines the button's icon up with the left edge of the fields.
  more: { marginLeft: 34 },
  codeBox: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingVertical: 14,
    paddingLeft: 20,
    paddingRight: 10,
    borderRadius: 18,
    backgroundColor: c.hallwayBg,
  },
  code: { flexShrink: 1, fontFamily: fonts.mono, fontSize: 22, letterSpacing: 3, color: '#FFFFFF' },
}));
