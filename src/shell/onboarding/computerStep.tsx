/*
 * Waits for the person's own computer to come online, and offers commands for its Terminal to
 * those who don't use the desktop app. A poll writes the computer it finds into the setup's
 * answers; that redraws the step, turns "later" into "Continue" and ends the poll. The commands
 * are kept in the same answers once they have been asked for.
 */
import { useEffect, useEffectEvent } from 'react';
import { Text, View } from 'react-native';
import { poll } from '#/core/polling';
import { copyText } from '#/platform/clipboard';
import { shareText } from '#/platform/share';
import { Button } from '#/ui/controls/button';
import { Spinner } from '#/ui/controls/marks';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, type } from '#/ui/tokens';
import type { Setup } from './setup';
import { StepPage } from './stepPage';

/**
 * The interval handed to `poll`, in milliseconds.
 */
const LOOK_MS = 3000;

export function ComputerStep({ setup }: { setup: Setup }) {
  const { computer } = setup.answers;
  useComputer(setup);
  return (
    <StepPage
      setup={setup}
      eyebrow="Computer"
      heading="Agents run on a computer, not your phone."
      lead="Connect the Mac or PC they'll use. It uses your Claude Code or Codex there."
      foot={
        computer ? (
          <Button full size="lg" onPress={() => setup.go('agent')}>
            Continue
          </Button>
        ) : (
          <Button full variant="ghost" onPress={() => setup.finish()}>
            I'll do this later
          </Button>
        )
      }
    >
      <Instructions setup={setup} />
      <Status name={computer?.name} />
    </StepPage>
  );
}

/** Looks every few seconds for a computer of the person's own that has come online. */
function useComputer({ api, answers, change }: Setup): void {
  const { computer, me } = answers;
  // The effect depends on this rather than on the computer itself: once one is found, it runs
  // again, cleans up the poll and starts no other. A computer that goes offline later therefore
  // stays in the answers.
  const waiting = !computer;
  // Calls the latest `change` without making it a dependency, so a new function at each drawing
  // doesn't restart the poll.
  const found = useEffectEvent(change);
  const ownId = me?.member?.id;

  useEffect(() => {
    // Without a member id nobody's computer could be told apart as their own, so looking begins
    // only once it is known.
    if (!waiting || !ownId) return;
    // Stopping the poll can't take back a request already under way. This flag makes its late
    // answer count for nothing.
    let gone = false;
    const stop = poll(async () => {
      // A failed request counts as an empty list, so it neither shows an error nor ends the wait.
      const computers = await api.gateways().catch(() => []);
      // Both conditions must hold: a colleague's computer that is online doesn't count, nor does
      // the person's own while it is offline.
      const own = computers.find(({ online, ownerMemberId }) => online && ownerMemberId === ownId);
      if (own && !gone) found({ computer: own });
    }, LOOK_MS);
    return () => {
      gone = true;
      stop();
    };
  }, [api, waiting, ownId]);
}

function Instructions({ setup }: { setup: Setup }) {
  const styles = useStyles();
  const toast = useToast();
  const { api, answers, change, run, busy } = setup;
  const { commands } = answers;
  // One command to a line, the same text for copying and sharing. It is empty until the commands
  // arrive, but the buttons that use it appear only with them.
  const text = commands?.join('\n') ?? '';

  async function ask() {
    const { commands } = await api.addGateway('My computer');
    // Once these are stored, the button that asks gives way to the commands, so this drawing
    // offers no way to ask for a second set.
    change({ commands });
  }

  async function copy() {
    await copyText(text);
    // Shown only after the copy has succeeded; a failure goes to `run` instead.
    toast.show('Copied');
  }

  return (
    <View style={styles.box}>
      <Text style={styles.boxTitle}>Easiest: the desktop app</Text>
      <Text style={styles.boxText}>Open Wickloft on that computer and choose Use this computer.</Text>
      {commands ? (
        <>
          <Text style={styles.boxText}>Or run these in its Terminal:</Text>
          <Pressable
            role="button"
            aria-label="Copy the commands"
            onPress={() => run(copy)}
            style={styles.commands}
          >
            {commands.map((command, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: they never change, and hold a token, which is no name
              <Text key={index} style={styles.command}>
                {command}
              </Text>
            ))}
          </Pressable>
          <Button
            size="sm"
            variant="agent"
            icon="share-2"
            onPress={() => run(() => shareText({ message: text }))}
          >
            Send the commands to it
          </Button>
        </>
      ) : (
        <Button size="sm" variant="agent" icon="terminal" busy={busy} onPress={() => run(ask)}>
          Use its Terminal instead
        </Button>
      )}
    </View>
  );
}

/**
 * Only an undefined name means that no computer is connected yet. The live region lets a screen
 * reader announce the change without interrupting.
 */
function Status({ name }: { name: string | undefined }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View aria-live="polite" style={[styles.status, name !== undefined && styles.connected]}>
      {name === undefined ? <Spinner size={14} /> : <Icon name="check" size={16} color={c.successText} />}
      <Text style={[styles.statusText, name !== undefined && { color: c.successText }]}>
        {name === undefined ? 'Waiting for a computer to connect…' : `${name} is connected.`}
      </Text>
    </View>
  );
}

/**
 * The status text may shrink, so a long computer name wraps beside the icon instead of running out
 * of the row.
 */
const useStyles = createStyles((c) => ({
  box: { gap: 10, padding: 18, borderRadius: 18, backgroundColor: c.hallwayBg },
  boxTitle: { fontFamily: fonts.sans, fontSize: 15.5, fontWeight: '600', color: '#FFFFFF' },
  boxText: { ...type.small, color: c.hallwayTextMuted },
  commands: { gap: 6, padding: 12, borderRadius: 12, backgroundColor: 'rgba(255,255,255,0.06)' },
  command: { fontFamily: fonts.mono, fontSize: 12, lineHeight: 17, color: c.hallwayText },
  status: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginTop: 16,
    paddingVertical: 12,
    paddingHorizontal: 14,
    borderRadius: 14,
    backgroundColor: c.surfaceSunken,
  },
  connected: { backgroundColor: c.successSoft },
  statusText: { ...type.small, flexShrink: 1, color: c.textMuted },
}));
