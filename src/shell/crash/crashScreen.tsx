/*
 * Catches what is thrown while the children draw and puts a plain page in their place. React first
 * derives the failed state from the error, which brings up the page, and afterwards hands over the
 * component stack, which only the copied details use. Reloading restarts the app where that is
 * possible, and otherwise clears the state so that the children are tried again.
 */
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { StyleSheet, Text, useColorScheme, View } from 'react-native';
import { scrub } from '#/core/reports/scrub';
import { copyText } from '#/platform/clipboard';
import { families } from '#/platform/fonts';
import { ScrollView } from '#/platform/scrollView';
import { hideSplash } from '#/platform/splash';
import { reloadApp, updatesEnabled } from '#/platform/updates';
import { Pressable } from '#/ui/pressable';
import { crashDetails, crashSummary, messageOf } from './crashReport';

interface Crash {
  /** Says whether drawing failed: `error` can't tell, since code may throw anything, even null. */
  failed: boolean;
  error: unknown;
  /**
   * Null until `componentDidCatch` has run, so details copied before that hold only the error.
   */
  componentStack: string | null;
  copied: boolean;
}

/**
 * Both the starting state and what a reload returns to, so nothing of an earlier crash carries
 * over.
 */
const NO_CRASH: Crash = { failed: false, error: null, componentStack: null, copied: false };

/** Shows one calm page in place of everything when drawing fails anywhere below. */
export class CrashScreen extends Component<{ children: ReactNode }, Crash> {
  state = NO_CRASH;

  /**
   * Runs during rendering, so it must have no side effects; those wait for `componentDidCatch`.
   * Starting from `NO_CRASH` also takes back an earlier "Copied".
   */
  static getDerivedStateFromError(error: unknown): Crash {
    return { ...NO_CRASH, failed: true, error };
  }

  componentDidCatch(error: unknown, { componentStack }: ErrorInfo) {
    // The code that hides the start picture may be what failed.
    hideSplash();
    this.setState({ componentStack: componentStack ?? null });
    // Only the scrubbed message is logged here, neither the error itself nor its stack.
    console.error('Wickloft crashed while drawing', scrub(messageOf(error)));
  }

  reload = async () => {
    try {
      // The `await` matters: without it a rejected restart would slip past the `catch`, and the
      // state below would never be cleared.
      if (updatesEnabled()) return await reloadApp();
    } catch {}
    // Reached when updates are off or the restart failed. The children mount afresh, and if they
    // throw again, the page comes back.
    this.setState(NO_CRASH);
  };

  /**
   * An arrow function keeps `this` when passed on as a handler. If copying fails, the label stays
   * "Copy details", which is the only sign of it.
   */
  copy = async () => {
    const { error, componentStack } = this.state;
    try {
      await copyText(crashDetails(error, componentStack));
      this.setState({ copied: true });
    } catch {}
  };

  render() {
    const { failed, error, copied } = this.state;
    if (!failed) return this.props.children;
    return (
      <CrashPage summary={crashSummary(error)} copied={copied} onReload={this.reload} onCopy={this.copy} />
    );
  }
}

interface CrashPageProps {
  summary: string;
  copied: boolean;
  onReload: () => void;
  onCopy: () => void;
}

const ON_DARK = { page: '#141412', strong: '#E8E8E3', muted: 'rgba(232,232,227,0.62)' };
const ON_LIGHT = { page: '#FCFBF8', strong: '#1B1A17', muted: 'rgba(27,26,23,0.62)' };

/** Plain views in fixed colours: the theme, which colours all other views, may be what failed. */
function CrashPage({ summary, copied, onReload, onCopy }: CrashPageProps) {
  // Anything but a dark scheme, including none reported, gets the light colours.
  const look = useColorScheme() === 'dark' ? ON_DARK : ON_LIGHT;
  return (
    <View role="alert" aria-live="assertive" style={[styles.page, { backgroundColor: look.page }]}>
      <ScrollView contentContainerStyle={styles.column}>
        <Text style={[styles.title, { color: look.strong }]}>Wickloft hit a problem drawing this screen</Text>
        <Text style={[styles.comfort, { color: look.muted }]}>
          Reload to carry on. Nothing you wrote is lost.
        </Text>
        <Text selectable style={[styles.summary, { color: look.muted }]}>
          {summary}
        </Text>
        <Pressable
          role="button"
          aria-label="Reload"
          onPress={onReload}
          style={[styles.button, styles.reload]}
        >
          <Text style={[styles.label, { color: '#1A1C10' }]}>Reload</Text>
        </Pressable>
        <Pressable
          role="button"
          aria-label="Copy details"
          onPress={onCopy}
          style={[styles.button, { borderWidth: 1, borderColor: look.muted }]}
        >
          <Text style={[styles.label, { color: look.strong }]}>{copied ? 'Copied' : 'Copy details'}</Text>
        </Pressable>
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, padding: 28 },
  column: { flexGrow: 1, justifyContent: 'center', gap: 12 },
  title: { fontFamily: families.sans, fontSize: 20, fontWeight: '700', textAlign: 'center' },
  comfort: { fontFamily: families.sans, fontSize: 15, lineHeight: 21, textAlign: 'center' },
  summary: { fontFamily: families.sans, fontSize: 12, textAlign: 'center' },
  button: {
    minHeight: 50,
    paddingHorizontal: 20,
    borderRadius: 25,
    alignItems: 'center',
    justifyContent: 'center',
  },
  reload: { backgroundColor: '#C8E05A', marginTop: 12 },
  label: { fontFamily: families.sans, fontSize: 16, fontWeight: '600' },
});
