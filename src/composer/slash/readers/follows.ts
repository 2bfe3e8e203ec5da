/*
 * Reads the words after /github and after the commands of the feed services into an action, an
 * address or scope, and a list of features. Both readers settle help, list and unknown actions
 * first, then check the address, then the remaining words. GitHub words may also be filters, which
 * readFilter turns into fields that are merged into one follow object. A feed's reader is made per
 * service by readFeed, and its words must be keys of that service's features.
 */
import { FEED_NAME, FEED_SCOPE, type FeedService } from '#/core/records/feeds';
import { GITHUB_FEATURES, type GithubFeature, type WorkflowMode } from '#/core/records/github';
import { FEED_FEATURES } from '../feedFeatures';
import { refused, understood } from '../results';
import type { ReadResult } from '../types';

/** All but `action` goes to the server as it is here, so filters that weren't typed are missing. */
export interface GithubFollow {
  action: 'subscribe' | 'unsubscribe';
  /** "owner/repo", or "*" for every one that the room follows. */
  repository: string;
  /**
   * In the order typed, repeats included. Empty when no feature or workflow filter was typed.
   */
  features: GithubFeature[];
  /** Null: the default branch. */
  branches?: string[] | null;
  /**
   * A leading "-" stays on the label, as in "-wip".
   */
  labels?: string[];
  workflowMode?: WorkflowMode;
  workflowNames?: string[];
  workflowEvents?: string[];
  skipDrafts?: boolean;
  onlyMembers?: boolean;
  skipBots?: boolean;
}

export type GithubArgs = { action: 'help' | 'list' } | GithubFollow;

export type FeedArgs =
  | { action: 'help' | 'list' }
  | {
      action: 'subscribe' | 'unsubscribe';
      /** "*": everything of the service. */
      scope: string;
      /** Empty: all that the service has. */
      features: string[];
    };

export function readGithub(rest: string): ReadResult<GithubArgs> {
  // Splits at spaces, but a quoted stretch stays in one word with whatever touches it:
  // workflow:CI,"Deploy, then test" is a single word. A quote mark that is never closed counts as
  // an ordinary character.
  const [typed = 'help', address, ...words] = rest.match(/(?:"[^"]*"|\S)+/g) ?? [];
  const action = typed.toLowerCase();
  if (action === 'help' || action === '?') return understood({ action: 'help' });
  if (action === 'list' || (action === 'subscribe' && address?.toLowerCase() === 'list'))
    return understood({ action: 'list' });
  if (action !== 'subscribe' && action !== 'unsubscribe')
    return refused('Try /github subscribe owner/repo, /github list, or /github help for everything it does.');
  // Must come before the address is checked, since an empty address would be refused there.
  if (action === 'unsubscribe' && !address) return understood({ action, repository: '*', features: [] });

  // Slashes come off before ".git" because that pattern matches only at the very end:
  // acme/atlas.git/ becomes acme/atlas.git, then acme/atlas.
  const repository = (address ?? '')
    .replace(/^https?:\/\/(?:www\.)?github\.com\//i, '')
    .replace(/\/+$/, '')
    .replace(/\.git$/i, '');
  // The whole string must match with one slash in it, so a deeper path such as acme/atlas/pulls is
  // refused.
  if (!/^[a-z0-9-]{1,39}\/[\w.-]{1,100}$/i.test(repository))
    return refused(`Which repository? /github ${action} owner/repo`);

  const follow: GithubFollow = { action, repository, features: [] };
  for (const word of words) {
    // An object is merged, a string is a refusal, and null leaves the word to be looked up as a
    // feature.
    const filter = action === 'subscribe' ? readFilter(word) : null;
    if (typeof filter === 'string') return refused(filter);
    const feature = GITHUB_FEATURES.find((each) => each === word.toLowerCase());
    if (!filter && !feature)
      return refused(`“${word}” isn't something to follow. Choose from ${GITHUB_FEATURES.join(', ')}.`);
    if (feature) follow.features.push(feature);
    // Object.assign ignores null, so a plain feature changes nothing here. A filter typed twice
    // keeps the later value.
    Object.assign(follow, filter);
    // A workflow filter implies the feature: workflow:CI alone gives features ["workflows"].
    if (/^(?:workflows?|on):/i.test(word) && !follow.features.includes('workflows'))
      follow.features.push('workflows');
  }
  return understood(follow);
}

const WORKFLOW_MODES: readonly WorkflowMode[] = ['all', 'changes', 'failures'];

/** Reads "labels:bug,-wip". Null when the word is no filter, a sentence when its value isn't one. */
function readFilter(word: string): Partial<GithubFollow> | string | null {
  // The key ends at the first colon, so the value may contain more of them. A word without a colon
  // leaves the key empty and reaches the default case.
  const [, key = '', value = ''] = /^([^:]+):(.*)$/s.exec(word) ?? [];
  const choice = value.toLowerCase();
  switch (key.toLowerCase()) {
    case 'branches': {
      const branches = listed(value);
      // Both "branches:" and "branches:default" give null. In a longer list "default" is an
      // ordinary name: default,main stays a list of two.
      return { branches: /^(?:default)?$/i.test(branches.join()) ? null : branches };
    }
    case 'labels':
      return { labels: listed(value) };
    case 'workflows': {
      const workflowMode = WORKFLOW_MODES.find((mode) => mode === choice);
      return workflowMode
        ? { workflowMode }
        : 'workflows: is all (every run), failures, or changes (failures and the fix after).';
    }
    case 'workflow':
      return { workflowNames: listed(value) };
    case 'on':
      // Takes the lowercased value, unlike labels and workflow names, which keep their capitals:
      // PULL_REQUEST becomes pull_request.
      return { workflowEvents: listed(choice) };
    case 'drafts':
      // The field has the opposite sense of the word: drafts:on means that they are not skipped.
      if (isOn(choice)) return { skipDrafts: false };
      return isOff(choice)
        ? { skipDrafts: true }
        : "drafts: is on (hear about draft pull requests) or off (only once they're ready).";
    case 'bots':
      if (isOn(choice)) return { skipBots: false };
      return isOff(choice)
        ? { skipBots: true }
        : 'bots: is on, or off to skip Dependabot, Renovate and other bots.';
    case 'people':
      if (choice === 'everyone') return { onlyMembers: false };
      return choice === 'workspace'
        ? { onlyMembers: true }
        : 'people: is everyone, or workspace for only people linked to this workspace.';
    default:
      return null;
  }
}

const isOn = (choice: string) => ['on', 'yes', 'true'].includes(choice);
const isOff = (choice: string) => ['off', 'no', 'false'].includes(choice);

/** Cuts at commas. Quote marks keep a comma within a name and aren't part of it. */
function listed(value: string): string[] {
  // Blank parts drop out, so "bug,,-wip" gives two entries and an empty value gives an empty list.
  const parts = value.match(/(?:"[^"]*"|[^,])+/g) ?? [];
  return parts.map((part) => part.replaceAll('"', '').trim()).filter(Boolean);
}

/** The reader of one service's command. */
export function readFeed(service: FeedService) {
  const { noun, example } = FEED_SCOPE[service];
  return (rest: string): ReadResult<FeedArgs> => {
    const [typed = 'help', scope, ...words] = rest.split(/\s+/).filter(Boolean);
    const action = typed.toLowerCase();
    if (action === 'help' || action === '?') return understood({ action: 'help' });
    if (action === 'list') return understood({ action });
    if (action !== 'subscribe' && action !== 'unsubscribe')
      return refused(`Try /${service} subscribe ${example}, /${service} list, or /${service} help.`);
    if (!scope) return refused(`Which ${noun}? /${service} ${action} ${example}`);

    // One trailing comma is dropped from each word, so "Issues, comments" gives issues and
    // comments. Without the space, "issues,comments" is looked up as one word.
    const features = words.map((word) => word.toLowerCase().replace(/,$/, '')).filter(Boolean);
    const known = Object.keys(FEED_FEATURES[service]);
    const unknown = features.filter((feature) => !known.includes(feature));
    if (unknown.length > 0)
      return refused(`${FEED_NAME[service]} has no ${unknown.join(', ')}: choose from ${known.join(', ')}.`);
    // The scope goes on as typed, so "eng" keeps its small letters.
    return understood({ action, scope, features });
  };
}
