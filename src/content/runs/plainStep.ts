/*
 * Turns the steps that a run reports into short phrases for people who only want to know how it
 * goes. `plainStep` makes the text one line, shortens it and branches on the kind; tool steps then
 * go through `TOOL_STEPS`, where the first fitting pattern writes the phrase. Commands and tool
 * names have tables of their own behind that. Because the first match counts, a narrow pattern has
 * to stand before a wider one that would also fit. Text that fits nothing is shown as it was
 * reported.
 */
import type { RunStep } from '#/core/records/runs';
import { lowerFirst, shorten } from '#/core/text/format';

export type Step = Pick<RunStep, 'kind' | 'text'>;

/** A step of an agent's work in words for those who wait for it. */
export interface PlainStep {
  sort:
    | 'writing'
    | 'attention'
    | 'thinking'
    | 'planning'
    | 'note'
    | 'web'
    | 'reading'
    | 'editing'
    | 'command'
    | 'searching'
    | 'tool';
  /** "Running the tests" */
  text: string;
  /** The same after the agent's name: "is running the tests". */
  doing: string;
  /** The file that the agent reads. */
  file?: ReadFile;
}

export interface ReadFile {
  name: string;
  folder: string | null;
}

const STEP_LENGTH = 200;
const QUERY_LENGTH = 40;

/**
 * For "text" the reported words are dropped, and the phrase is fixed. A kind without a case of its
 * own is read as a tool step.
 */
export function plainStep({ kind, text: reported }: Step): PlainStep {
  // Line breaks have to go before the patterns run: `.` doesn't match a break, so a rule that
  // reads up to `$` would miss a text of several lines.
  const text = shorten(oneLine(reported), STEP_LENGTH);
  switch (kind) {
    case 'text':
      return { sort: 'writing', text: 'Writing back', doing: 'is writing back' };
    case 'attention':
      return { sort: 'attention', text, doing: 'needs your approval' };
    case 'status':
      return plainStatus(text);
    default:
      return plainTool(text);
  }
}

function plainStatus(text: string): PlainStep {
  // The beginning is enough, and whatever follows "thinking" is left out of the phrase.
  if (/^thinking/i.test(text)) return { sort: 'thinking', text: 'Thinking', doing: 'is thinking' };
  // "Planning (2/5 done): fix the login" gives the subject "fix the login" and drops the count.
  // "Planning" alone fits too, without a subject, but "Planning the release" has no colon and
  // becomes a note.
  const plan = /^planning(?: \(\d+\/\d+ done\))?(?::\s*(.+))?$/i.exec(text);
  if (!plan) return { sort: 'note', text, doing: 'is working' };
  const [, subject] = plan;
  return {
    sort: 'planning',
    text: subject ? `Planning: ${subject}` : 'Planning',
    doing: 'is planning its steps',
  };
}

/**
 * A group that took no part in the match arrives as undefined despite the type, such as the server
 * in "Using search". `toolLine` allows for that.
 */
type Reader = (...found: string[]) => PlainStep;

/** The first pattern that fits a step counts. Its function gets what the brackets in the pattern found. */
const TOOL_STEPS: [RegExp, Reader][] = [
  [
    /^Reading (https?:\/\/\S+)/i,
    (address) => ({ sort: 'web', text: `Reading ${hostOf(address)}`, doing: 'is reading the web' }),
  ],
  [
    /^Reading (\S*[./\\]\S*)$/i,
    (path) => {
      // "Reading src/app/main.ts" gives the name "main.ts" and the folder "app". A web address
      // would fit this pattern as well, which is why the rule for addresses stands before it.
      const file = fileAt(path);
      return {
        sort: 'reading',
        text: `Reading ${file.name}`,
        doing: 'is reading through the code',
        file,
      };
    },
  ],
  [/^(?:Editing|Writing|Creating) (.*[./\\].*)$/i, (path) => change(`Editing ${fileAt(path).name}`)],
  [/^Deleting (.*[./\\].*)$/i, (path) => change(`Deleting ${fileAt(path).name}`)],
  [/^Running (?!in )(.+)$/i, (command) => step('command', commandLine(command.toLowerCase()))],
  [
    /^Searching code for "(.*)"$/i,
    (query) => ({
      sort: 'searching',
      text: `Searching the code for “${shortQuery(query)}”`,
      doing: 'is searching the code',
    }),
  ],
  [
    /^Searching the web for "(.*)"$/i,
    (query) => ({
      sort: 'web',
      text: `Searching the web for “${shortQuery(query)}”`,
      doing: 'is searching the web',
    }),
  ],
  [/^Searching the web/i, () => step('web', 'Searching the web')],
  [
    /^Searching:?\s*(.*)$/i,
    (query) => ({
      sort: 'searching',
      text: query ? `Searching for ${shortQuery(query)}` : 'Searching',
      doing: 'is searching',
    }),
  ],
  [/^Finding files/i, () => step('searching', 'Looking for files')],
  [/^Planning/i, () => step('planning', 'Planning its steps')],
  [/^Using ([\w.-]+)(?: \(([^)]+)\))?$/i, (tool, server) => step('tool', toolLine(tool, server))],
];

function plainTool(text: string): PlainStep {
  // The patterns carry no `g` flag, so `exec` keeps no position from one call to the next and the
  // table can be shared.
  for (const [pattern, read] of TOOL_STEPS) {
    const found = pattern.exec(text);
    if (found) return read(...found.slice(1));
  }
  // A text that begins with an "-ing" word also fits after the name: "Waiting for Ben" gives "is
  // waiting for Ben". Something like "Done" wouldn't, so it gets "is working" instead.
  return /^\w+ing\b/.test(text) ? step('tool', text) : { sort: 'tool', text, doing: 'is working' };
}

/** A step whose words also fit behind the agent's name, after "is". */
function step(sort: PlainStep['sort'], text: string): PlainStep {
  return { sort, text, doing: isDoing(text) };
}

/** "Running the tests" becomes "is running the tests". */
export function isDoing(line: string): string {
  return `is ${lowerFirst(line)}`;
}

/**
 * Edits and deletions name the file in `text` but share one general `doing`.
 */
function change(text: string): PlainStep {
  return { sort: 'editing', text, doing: 'is making changes' };
}

function hostOf(address: string): string {
  return /:\/\/(?:www\.)?([^/?#:]+)/i.exec(address)?.[1] ?? address;
}

function fileAt(path: string): ReadFile {
  // Dropping empty parts keeps a leading, doubled or trailing slash from giving an empty name. For
  // "/" nothing is left, so the path itself serves as the name and the folder is null.
  const parts = path.split(/[/\\]/).filter(Boolean);
  return { name: parts.at(-1) ?? path, folder: parts.at(-2) ?? null };
}

/** The first pattern that fits a command counts. Commands are compared in small letters. */
const COMMANDS: [RegExp, string][] = [
  [/\b(tests?|jest|vitest|pytest|mocha|playwright|cypress)\b|cargo test|smoke/, 'Running the tests'],
  [/\b(lint|eslint|prettier|biome|ruff|clippy)\b/, 'Checking the code style'],
  [/\b(tsc|typecheck|mypy)\b/, 'Checking the types'],
  [/^(?=.*\b(install|add)\b).*\b(npm|pnpm|yarn|bun|pip|poetry|cargo|brew|gem)\b/, 'Installing packages'],
  [/\b(build|compile|bundle)\b|(cargo|tauri) build/, 'Building the project'],
  [/^git\s+(commit|push)\b/, 'Saving changes with git'],
  [/^git\s+(log|diff|status|show|blame)\b/, 'Looking at the history in git'],
  [/^git\b/, 'Working with git'],
  [/^(ls|find|tree|cat|head|tail|sed|grep|rg|wc)\b/, 'Looking through files'],
  [/\b(dev|serve|start)\b/, 'Starting the app'],
  [/\b(curl|wget|http)\b/, 'Calling a web address'],
];

function commandLine(command: string): string {
  // The caller has already put the command in small letters. "git status" reaches the rule for
  // history before the general one for git, and "pnpm add zod" counts as installing.
  return COMMANDS.find(([pattern]) => pattern.test(command))?.[1] ?? 'Running a command';
}

const TOOLS = new Map([
  ['app_create', 'Starting a new app'],
  ['app_get', 'Looking at the app'],
  ['app_list', "Looking at the workspace's apps"],
  ['app_read_file', "Reading the app's code"],
  ['app_write_files', "Writing the app's code"],
  ['app_set_schema', "Setting up the app's data"],
  ['app_query', "Looking at the app's data"],
  ['app_records_upsert', 'Saving records in the app'],
  ['app_records_delete', 'Removing records from the app'],
  ['app_preview', 'Previewing the app'],
  ['app_publish', 'Asking to publish the app'],
  ['app_archive', 'Archiving the app'],
  ['app_move', 'Moving the app'],
  ['room_history', 'Reading the conversation'],
  ['search_messages', 'Searching messages'],
  ['send_message', 'Posting an update'],
  ['list_rooms', 'Looking at rooms'],
  ['recall_episode', 'Recalling a conversation'],
  ['huddle_notes', "Reading the huddle's notes"],
  ['suggest_notes_correction', 'Suggesting a correction to the notes'],
  ['memory_search', 'Searching its memory'],
]);

/** The name of a tool and of the server that offers it. The workspace's own tools go without a server. */
function toolLine(tool: string, server: string | undefined): string {
  // Looked up by the raw name, before the cleaning below takes away its underscores.
  const known = TOOLS.get(tool);
  if (known) return known;
  // "mcp__files__readPage" becomes "readPage", then "read Page", then "read page". The prefix has
  // to go while its underscores are still there, and the words have to be split before the
  // capitals that mark them are lost.
  const readable = tool
    .replace(/^mcp__[^_]+__/, '')
    .replace(/[_-]+/g, ' ')
    .replace(/([a-z])([A-Z])/g, '$1 $2')
    .toLowerCase()
    .trim();
  return `Using ${readable}${server && server !== 'wickloft' ? ` in ${server}` : ''}`;
}

function shortQuery(query: string): string {
  return shorten(query.trim(), QUERY_LENGTH);
}

export function oneLine(text: string): string {
  return text.replace(/\s+/g, ' ').trim();
}
