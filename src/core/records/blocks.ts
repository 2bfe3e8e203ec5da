/** The structured content of messages by agents and relays. */
export type Block = { block_id?: string } & (
  | TextBlock
  | LayoutBlock
  | ReferenceBlock
  | DataBlock
  | ActionBlock
  | CollectiveBlock
);

export type BlockOf<Type extends Block['type']> = Extract<Block, { type: Type }>;

/** "success", "warning", "danger", "info", "tip", "c1" for the first colour of a series … */
type Tone = string;

type TextBlock =
  | { type: 'header'; text: string }
  | {
      type: 'section';
      text?: string;
      fields?: { label: string; value: string }[];
      accessory?: BlockElement;
    }
  | { type: 'context'; elements: ({ type: 'text'; text: string } | { type: 'person'; member: string })[] }
  | { type: 'divider' }
  | { type: 'callout'; tone?: Tone; title?: string; text: string; collapsed?: boolean }
  | { type: 'quote'; text: string; cite?: string }
  | { type: 'code'; code: string; filename?: string; language?: string; lines?: number }
  | { type: 'list'; items: string[]; style?: string }
  | { type: 'facts'; facts: { label: string; value: string }[] }
  | { type: 'status'; items: { label: string; tone?: Tone }[] }
  | {
      type: 'steps';
      title?: string;
      /** States: "done", "failed", "running", "skipped", or another word. */
      steps: { label: string; state: string; detail?: string }[];
    };

type LayoutBlock =
  { type: 'columns'; columns: { blocks: Block[] }[] } | { type: 'details'; summary: string; blocks: Block[] };

type ReferenceBlock =
  | { type: 'card'; card: BotCardRecord }
  | { type: 'task'; id: string }
  | { type: 'image'; url?: string; alt?: string; width?: number; height?: number }
  | { type: 'gallery'; images: { url?: string; alt?: string }[] }
  | { type: 'video'; url?: string; title?: string }
  | { type: 'file' }
  | { type: 'link'; url: string; title?: string; site?: string; description?: string }
  | { type: 'person'; member: string }
  | { type: 'room'; room: string };

type Direction = 'up' | 'down';

type DataBlock =
  | {
      type: 'table';
      columns: { key: string; label: string; format?: 'number' | 'currency' | 'percent' | 'person' }[];
      rows: Record<string, string | number | null>[];
    }
  | { type: 'stat'; stats: BlockStat[] }
  | {
      type: 'chart';
      /** "pie", "donut", "line", "area", "stacked…", or another word for grouped bars. */
      kind: string;
      title?: string;
      /** What the chart says, read aloud. */
      summary?: string;
      labels: string[];
      series: { name: string; values: number[]; tone?: Tone }[];
      unit?: string;
      y?: { min?: number; max?: number };
    }
  | {
      type: 'progress';
      title?: string;
      items: { label: string; value: number; max?: number; tone?: Tone }[];
    }
  | { type: 'gauge'; label: string; value: number; min: number; max: number }
  | { type: 'heatmap'; label: string; days: { date: string; value: number }[] }
  | { type: 'leaderboard'; title?: string; rows: { person?: string; label?: string; value: number }[] }
  | { type: 'funnel'; title?: string; stages: { label: string; value: number }[] }
  | {
      type: 'timeline';
      title?: string;
      /** Both days belong to it. */
      items: { label: string; start: string; end: string; tone?: Tone }[];
    }
  | {
      type: 'comparison';
      title?: string;
      items: { label: string; before: number; after: number; unit?: string; good?: Direction }[];
    }
  | { type: 'diff'; diff: string; filename?: string };

export interface BlockStat {
  label: string;
  value: string | number;
  unit?: string;
  delta?: { value: string | number; direction: Direction; good?: Direction };
  trend?: number[];
  tone?: Tone;
}

type ActionBlock =
  | { type: 'actions'; elements: BlockElement[] }
  | { type: 'form'; title?: string; fields: BlockElement[]; submit?: { text: string } };

type CollectiveBlock =
  | { type: 'poll'; question: string; options: string[]; multiple?: boolean }
  | { type: 'quiz'; question: string; options: string[]; correct: number; explanation?: string }
  | { type: 'checklist'; title?: string; items: { id: string; text: string; done?: boolean }[] }
  | {
      type: 'approval';
      title: string;
      text?: string;
      approvers?: string[];
      required?: number;
      reasonRequired?: boolean;
    }
  | { type: 'claim'; text?: string }
  | { type: 'rsvp'; title: string; when?: string }
  | { type: 'survey'; title: string; fields: BlockElement[] };

export interface BlockOption {
  text: string;
  value: string;
}

interface ElementBase {
  action_id: string;
  label?: string;
  placeholder?: string;
  /** Who may use it; absent or empty means everyone. */
  who?: { people?: string[]; owners?: boolean };
  /** Each member may use it once. */
  once?: boolean;
}

/** An interactive element of a block. */
export type BlockElement = ElementBase &
  (
    | ButtonFields
    | { type: 'overflow'; options: BlockOption[] }
    | {
        type: 'menu';
        options?: BlockOption[];
        /** Offers the conversation's people or the workspace's rooms. */
        kind?: 'people' | 'rooms';
        multiple?: boolean;
        initial?: string | string[];
      }
    | { type: 'datepicker'; initial?: string }
    | { type: 'timepicker'; initial?: string }
    | { type: 'checkboxes'; options: BlockOption[]; initial?: string[] }
    | { type: 'radio'; options: BlockOption[]; initial?: string }
    | { type: 'toggle'; text?: string; initial?: boolean }
    | { type: 'rating'; scale?: 'stars' | 'emoji'; initial?: string }
    | { type: 'input'; multiline?: boolean; max?: number; initial?: string; optional?: boolean }
  );

export type ElementOf<Type extends BlockElement['type']> = Extract<BlockElement, { type: Type }>;

interface ButtonFields {
  type: 'button';
  text: string;
  /** "primary", "danger", or anything else for a plain one. */
  style?: string;
  url?: string;
  copy?: string;
  command?: { name: string; text?: string };
  open_app?: { app: string; record?: { entity: string; id: string } };
  confirm?: { title?: string; text?: string; confirm?: string; deny?: string };
  disabled?: boolean;
}

/** What the server keeps about a block. Which fields it has depends on the block's type. */
export interface BlockState {
  /** Actions that nobody can use any more. */
  spent?: string[];
  /** Who has used each action. */
  used?: Record<string, string[]>;
  task?: TaskCardRecord;
  done?: Record<string, { by?: string | null; at?: string }>;
  claimedBy?: { member: string } | null;
  rsvp?: Record<string, 'going' | 'maybe' | 'no'>;
  answers?: number;
  closed?: boolean;
  /** One count per option. */
  votes?: number[];
  /** One list of members per option. */
  voters?: string[][];
  decisions?: { member: string; decision: 'approve' | 'reject'; reason?: string }[];
  /** "approved", "rejected", or another word. */
  outcome?: string | null;
}

/** The answer to an action in a block or to a relay's message action. All of it may be missing. */
export interface ActionResult {
  error?: string;
  toast?: string;
  /** Only the member who acted sees it. */
  private?: { text?: string; blocks?: Block[] };
  open?: BlockModal;
  /** By action id. */
  errors?: Record<string, string>;
}

export interface BlockModal {
  title: string;
  blocks: Block[];
  submit?: string;
  callback_id: string;
}

export type CardTone = 'neutral' | 'info' | 'success' | 'danger' | 'warning' | 'merged';

/** A relay's short summary of something outside. Nothing in it has been checked. */
export interface BotCardRecord {
  title?: string;
  url?: string;
  tone?: CardTone;
  state?: { label: string; tone?: CardTone };
  eyebrow?: string;
  icon?: string;
  meta?: { text: string; code?: boolean }[];
  body?: string;
  items?: { text: string; label?: string; url?: string }[];
  code?: string;
  fields?: { title: string; value: string; short?: boolean }[];
  links?: { label: string; url: string }[];
  context?: string;
  /** The card stands for the whole message. */
  standalone?: boolean;
}

/** A task as its card in a message shows it. */
export interface TaskCardRecord {
  /** The viewer may not see anything else of it. */
  private?: boolean;
  title: string;
  /** In words. */
  status: string;
  stage: 'todo' | 'doing' | 'review' | 'blocked' | 'done';
  ref?: string | null;
  assigneeIds?: string[];
  ownerId?: string | null;
  agentId?: string | null;
  agentState?: string | null;
  needs?: string | null;
  button?: 'review' | 'approve' | 'answer' | 'open';
  /** The run that the button "approve" is for. */
  runId?: string | null;
}
