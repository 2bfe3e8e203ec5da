/*
 * Takes a member through connecting a computer in two steps on one sheet: name it, then carry the
 * commands over to it. The first step asks the server for a gateway and hands the whole answer up;
 * the sheet keeps it and shows the second step in place of the first. There is no way back to the
 * form except closing the sheet and opening it anew.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { Gateway } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { shareText } from '#/platform/share';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { ErrorLine, Hint, Label, Strong } from '#/ui/controls/text';
import { Sheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { CommandLines } from './commandLines';

interface Added {
  gateway: Gateway;
  /** The token in these commands works once, so we forget them when the sheet closes. */
  commands: string[];
}

export function AddComputer({ onClose }: { onClose: () => void }) {
  // Which step shows depends on this value alone. It lives in the component's state, so it goes
  // when the sheet is unmounted.
  const [added, setAdded] = useState<Added>();
  return (
    <Sheet full title="Add a computer" sub="This happens on the computer itself" onClose={onClose}>
      {added ? <Commands {...added} /> : <NameIt onAdded={setAdded} />}
    </Sheet>
  );
}

function NameIt({ onAdded }: { onAdded: (added: Added) => void }) {
  const styles = useStyles();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const [typed, setTyped] = useState('');
  const [problem, setProblem] = useState<string>();
  // The setter goes to useBusy, and what it is given appears as the error line above the button.
  const { busy, run } = useBusy(setProblem);
  // Both the button and the request use the trimmed name: " Studio Mac " is sent as "Studio Mac",
  // and spaces alone leave the button disabled.
  const name = typed.trim();
  // The step changes only after the server has answered. If the request fails, onAdded isn't
  // reached, and the form stays with the typed name in it.
  const make = async () => onAdded(await api.addGateway(name));
  return (
    <>
      <View style={styles.easiest}>
        <Text style={styles.title}>Easiest: the desktop app</Text>
        <Text style={styles.text}>
          Open Wickloft on the Mac or PC your agents will run on and choose Use this computer. It sets
          everything up.
        </Text>
      </View>
      <Label>Or connect one from its Terminal</Label>
      <Input
        value={typed}
        onChangeText={setTyped}
        editable={!busy}
        placeholder="Its name, e.g. Studio Mac"
        aria-label="Computer name"
      />
      <Hint>
        Wickloft makes a one-time connection for it. Needs Node 22+ and Claude Code or Codex signed in there.
      </Hint>
      {problem && <ErrorLine>{problem}</ErrorLine>}
      <Button
        full
        size="lg"
        busy={busy}
        disabled={!name}
        onPress={() => run(make, "Couldn't make it.")}
        style={styles.button}
      >
        Make the commands
      </Button>
    </>
  );
}

function Commands({ gateway: { name }, commands }: Added) {
  const styles = useStyles();
  const { run } = useBusy();
  // The commands are joined one to a line, in the order they came, so the shared text can be
  // pasted into a terminal as it stands. It holds the one-time token too.
  const share = () => shareText({ message: commands.join('\n'), title: `Connect ${name} to Wickloft` });
  return (
    <>
      <Text style={styles.intro}>
        Run these in the Terminal on <Strong>{name}</Strong>. It shows up here as soon as the gateway starts.
        The token works once.
      </Text>
      <CommandLines lines={commands} />
      <Button full icon="share" onPress={() => run(share)} style={styles.button}>
        Send to that computer
      </Button>
      <Hint>AirDrop, Notes or mail to yourself: anything that gets the commands to it.</Hint>
    </>
  );
}

const useStyles = createStyles((c) => ({
  easiest: { gap: 6, marginTop: 4, padding: 18, borderRadius: 18, backgroundColor: c.hallwayBg },
  title: { fontFamily: fonts.sans, fontSize: 15.5, lineHeight: 20, fontWeight: '600', color: '#FFFFFF' },
  text: { ...type.small, color: c.hallwayTextMuted },
  intro: { ...type.body, marginTop: 4, marginBottom: 14, color: c.textBody },
  button: { marginTop: 18 },
}));
