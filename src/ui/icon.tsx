// Each glyph from its own file: the set's root would load all of its thousands of icons at start.
import ALargeSmall from 'lucide-react-native/icons/a-large-small';
import Activity from 'lucide-react-native/icons/activity';
import AlarmClock from 'lucide-react-native/icons/alarm-clock';
import AppWindow from 'lucide-react-native/icons/app-window';
import Archive from 'lucide-react-native/icons/archive';
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import ArrowRight from 'lucide-react-native/icons/arrow-right';
import ArrowRightLeft from 'lucide-react-native/icons/arrow-right-left';
import ArrowUp from 'lucide-react-native/icons/arrow-up';
import AtSign from 'lucide-react-native/icons/at-sign';
import AudioLines from 'lucide-react-native/icons/audio-lines';
import Banknote from 'lucide-react-native/icons/banknote';
import Bell from 'lucide-react-native/icons/bell';
import BellOff from 'lucide-react-native/icons/bell-off';
import Bold from 'lucide-react-native/icons/bold';
import BookOpen from 'lucide-react-native/icons/book-open';
import Bookmark from 'lucide-react-native/icons/bookmark';
import BookmarkCheck from 'lucide-react-native/icons/bookmark-check';
import Bot from 'lucide-react-native/icons/bot';
import Brain from 'lucide-react-native/icons/brain';
import Briefcase from 'lucide-react-native/icons/briefcase';
import Bug from 'lucide-react-native/icons/bug';
import Calendar from 'lucide-react-native/icons/calendar';
import CalendarClock from 'lucide-react-native/icons/calendar-clock';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import CalendarPlus from 'lucide-react-native/icons/calendar-plus';
import Camera from 'lucide-react-native/icons/camera';
import Captions from 'lucide-react-native/icons/captions';
import ChartColumn from 'lucide-react-native/icons/chart-column';
import Check from 'lucide-react-native/icons/check';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import Circle from 'lucide-react-native/icons/circle';
import CircleAlert from 'lucide-react-native/icons/circle-alert';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import CircleDot from 'lucide-react-native/icons/circle-dot';
import CircleSlash from 'lucide-react-native/icons/circle-slash';
import CircleStop from 'lucide-react-native/icons/circle-stop';
import CircleUserRound from 'lucide-react-native/icons/circle-user-round';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import Clock from 'lucide-react-native/icons/clock';
import Code from 'lucide-react-native/icons/code';
import CodeXml from 'lucide-react-native/icons/code-xml';
import Copy from 'lucide-react-native/icons/copy';
import CornerUpLeft from 'lucide-react-native/icons/corner-up-left';
import Cpu from 'lucide-react-native/icons/cpu';
import Database from 'lucide-react-native/icons/database';
import Download from 'lucide-react-native/icons/download';
import Ellipsis from 'lucide-react-native/icons/ellipsis';
import Eraser from 'lucide-react-native/icons/eraser';
import ExternalLink from 'lucide-react-native/icons/external-link';
import Eye from 'lucide-react-native/icons/eye';
import EyeOff from 'lucide-react-native/icons/eye-off';
import File from 'lucide-react-native/icons/file';
import FileArchive from 'lucide-react-native/icons/file-archive';
import FileCode from 'lucide-react-native/icons/file-code';
import FileImage from 'lucide-react-native/icons/file-image';
import FileMusic from 'lucide-react-native/icons/file-music';
import FilePen from 'lucide-react-native/icons/file-pen';
import FileSpreadsheet from 'lucide-react-native/icons/file-spreadsheet';
import FileText from 'lucide-react-native/icons/file-text';
import FileVideoCamera from 'lucide-react-native/icons/file-video-camera';
import Film from 'lucide-react-native/icons/film';
import Flag from 'lucide-react-native/icons/flag';
import Folder from 'lucide-react-native/icons/folder';
import FolderOpen from 'lucide-react-native/icons/folder-open';
import Forward from 'lucide-react-native/icons/forward';
import GitBranch from 'lucide-react-native/icons/git-branch';
import GitCommit from 'lucide-react-native/icons/git-commit-horizontal';
import GitMerge from 'lucide-react-native/icons/git-merge';
import GitPullRequest from 'lucide-react-native/icons/git-pull-request';
import Globe from 'lucide-react-native/icons/globe';
import GripVertical from 'lucide-react-native/icons/grip-vertical';
import Hand from 'lucide-react-native/icons/hand';
import Hash from 'lucide-react-native/icons/hash';
import Headphones from 'lucide-react-native/icons/headphones';
import History from 'lucide-react-native/icons/history';
import House from 'lucide-react-native/icons/house';
import ImageIcon from 'lucide-react-native/icons/image';
import ImagePlus from 'lucide-react-native/icons/image-plus';
import Images from 'lucide-react-native/icons/images';
import Inbox from 'lucide-react-native/icons/inbox';
import Info from 'lucide-react-native/icons/info';
import Italic from 'lucide-react-native/icons/italic';
import Kanban from 'lucide-react-native/icons/kanban';
import KeyRound from 'lucide-react-native/icons/key-round';
import Laptop from 'lucide-react-native/icons/laptop';
import LayoutDashboard from 'lucide-react-native/icons/layout-dashboard';
import Link from 'lucide-react-native/icons/link';
import List from 'lucide-react-native/icons/list';
import ListChecks from 'lucide-react-native/icons/list-checks';
import ListOrdered from 'lucide-react-native/icons/list-ordered';
import ListPlus from 'lucide-react-native/icons/list-plus';
import ListTodo from 'lucide-react-native/icons/list-todo';
import Loader from 'lucide-react-native/icons/loader';
import Lock from 'lucide-react-native/icons/lock';
import LogOut from 'lucide-react-native/icons/log-out';
import Mail from 'lucide-react-native/icons/mail';
import MapIcon from 'lucide-react-native/icons/map';
import Maximize2 from 'lucide-react-native/icons/maximize-2';
import MessageCircle from 'lucide-react-native/icons/message-circle';
import MessageSquare from 'lucide-react-native/icons/message-square';
import MessageSquareReply from 'lucide-react-native/icons/message-square-reply';
import MessageSquareText from 'lucide-react-native/icons/message-square-text';
import MessagesSquare from 'lucide-react-native/icons/messages-square';
import Mic from 'lucide-react-native/icons/mic';
import Minimize2 from 'lucide-react-native/icons/minimize-2';
import Monitor from 'lucide-react-native/icons/monitor';
import MonitorOff from 'lucide-react-native/icons/monitor-off';
import Moon from 'lucide-react-native/icons/moon';
import Music from 'lucide-react-native/icons/music';
import Palette from 'lucide-react-native/icons/palette';
import Paperclip from 'lucide-react-native/icons/paperclip';
import PartyPopper from 'lucide-react-native/icons/party-popper';
import Pause from 'lucide-react-native/icons/pause';
import Pencil from 'lucide-react-native/icons/pencil';
import PhoneOff from 'lucide-react-native/icons/phone-off';
import Pin from 'lucide-react-native/icons/pin';
import PinOff from 'lucide-react-native/icons/pin-off';
import Plane from 'lucide-react-native/icons/plane';
import Play from 'lucide-react-native/icons/play';
import PlugZap from 'lucide-react-native/icons/plug-zap';
import Plus from 'lucide-react-native/icons/plus';
import Presentation from 'lucide-react-native/icons/presentation';
import Quote from 'lucide-react-native/icons/quote';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import Repeat from 'lucide-react-native/icons/repeat';
import Rocket from 'lucide-react-native/icons/rocket';
import RotateCcw from 'lucide-react-native/icons/rotate-ccw';
import ScanSearch from 'lucide-react-native/icons/scan-search';
import Search from 'lucide-react-native/icons/search';
import Send from 'lucide-react-native/icons/send';
import Server from 'lucide-react-native/icons/server';
import Settings2 from 'lucide-react-native/icons/settings-2';
import Share from 'lucide-react-native/icons/share';
import Share2 from 'lucide-react-native/icons/share-2';
import ShieldAlert from 'lucide-react-native/icons/shield-alert';
import ShieldCheck from 'lucide-react-native/icons/shield-check';
import Slash from 'lucide-react-native/icons/slash';
import Smile from 'lucide-react-native/icons/smile';
import SmilePlus from 'lucide-react-native/icons/smile-plus';
import Square from 'lucide-react-native/icons/square';
import SquareCode from 'lucide-react-native/icons/square-code';
import SquarePen from 'lucide-react-native/icons/square-pen';
import SquareSlash from 'lucide-react-native/icons/square-slash';
import Strikethrough from 'lucide-react-native/icons/strikethrough';
import Sun from 'lucide-react-native/icons/sun';
import Table from 'lucide-react-native/icons/table';
import Tag from 'lucide-react-native/icons/tag';
import Telescope from 'lucide-react-native/icons/telescope';
import Terminal from 'lucide-react-native/icons/terminal';
import TextQuote from 'lucide-react-native/icons/text-quote';
import Ticket from 'lucide-react-native/icons/ticket';
import Timer from 'lucide-react-native/icons/timer';
import Trash2 from 'lucide-react-native/icons/trash-2';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import Undo2 from 'lucide-react-native/icons/undo-2';
import Upload from 'lucide-react-native/icons/upload';
import User from 'lucide-react-native/icons/user';
import UserMinus from 'lucide-react-native/icons/user-minus';
import UserPlus from 'lucide-react-native/icons/user-plus';
import Users from 'lucide-react-native/icons/users';
import Video from 'lucide-react-native/icons/video';
import Volume2 from 'lucide-react-native/icons/volume-2';
import WifiOff from 'lucide-react-native/icons/wifi-off';
import Workflow from 'lucide-react-native/icons/workflow';
import Wrench from 'lucide-react-native/icons/wrench';
import X from 'lucide-react-native/icons/x';
import Zap from 'lucide-react-native/icons/zap';
import { type AriaAttributes, type ComponentType, createElement } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { AgentMark, StripeMark, VercelMark } from './glyphs';

/** A glyph's file runs when it is first drawn: a start needs few of them. */
const LINE_ICONS = {
  'a-large-small': () => ALargeSmall,
  // The arrow function is what puts the loading off. Written as `activity: Activity`, the entry
  // would read its import while this object is being built, and so would every other entry at
  // start. A new glyph needs an import from its own file and an entry here; IconName then knows it
  // by itself.
  activity: () => Activity,
  'alarm-clock': () => AlarmClock,
  'app-window': () => AppWindow,
  // Keys of one word stand bare, and those with a hyphen need quotes. The code finds an entry by
  // its key alone, so the order serves only the reader. A key that stands here twice is a type
  // error.
  archive: () => Archive,
  'arrow-left': () => ArrowLeft,
  'arrow-right': () => ArrowRight,
  'arrow-right-left': () => ArrowRightLeft,
  'arrow-up': () => ArrowUp,
  'at-sign': () => AtSign,
  'audio-lines': () => AudioLines,
  banknote: () => Banknote,
  // A caller shows another state by passing another name. Going from `bell` to `bell-off` changes
  // the component, so React takes the old drawing out and mounts a new one: nothing such as a
  // running animation inside the drawing carries over.
  bell: () => Bell,
  'bell-off': () => BellOff,
  bold: () => Bold,
  'book-open': () => BookOpen,
  bookmark: () => Bookmark,
  'bookmark-check': () => BookmarkCheck,
  bot: () => Bot,
  brain: () => Brain,
  briefcase: () => Briefcase,
  bug: () => Bug,
  calendar: () => Calendar,
  'calendar-clock': () => CalendarClock,
  'calendar-days': () => CalendarDays,
  'calendar-plus': () => CalendarPlus,
  camera: () => Camera,
  captions: () => Captions,
  'chart-column': () => ChartColumn,
  // The keys are what callers write. Renaming one breaks the type check wherever the old name is
  // written out, while a new glyph behind the same key changes the drawing everywhere at once.
  check: () => Check,
  'chevron-down': () => ChevronDown,
  'chevron-left': () => ChevronLeft,
  'chevron-right': () => ChevronRight,
  'chevron-up': () => ChevronUp,
  circle: () => Circle,
  'circle-alert': () => CircleAlert,
  'circle-check': () => CircleCheck,
  'circle-dot': () => CircleDot,
  'circle-slash': () => CircleSlash,
  'circle-stop': () => CircleStop,
  'circle-user-round': () => CircleUserRound,
  'clipboard-list': () => ClipboardList,
  clock: () => Clock,
  // `code` and `code-xml` are two drawings from two files. Neither fills in for the other, so
  // taking one out means moving its callers first.
  code: () => Code,
  'code-xml': () => CodeXml,
  copy: () => Copy,
  'corner-up-left': () => CornerUpLeft,
  cpu: () => Cpu,
  database: () => Database,
  download: () => Download,
  ellipsis: () => Ellipsis,
  eraser: () => Eraser,
  'external-link': () => ExternalLink,
  eye: () => Eye,
  'eye-off': () => EyeOff,
  // In this module `File` means the glyph and hides the global class of that name. Code added here
  // that handles real files would have to reach the class through `globalThis`.
  file: () => File,
  'file-archive': () => FileArchive,
  'file-code': () => FileCode,
  'file-image': () => FileImage,
  'file-music': () => FileMusic,
  'file-pen': () => FilePen,
  'file-spreadsheet': () => FileSpreadsheet,
  'file-text': () => FileText,
  'file-video-camera': () => FileVideoCamera,
  film: () => Film,
  flag: () => Flag,
  // A name has to match in full. `folder-open` isn't a variant that falls back to `folder`: to the
  // code they are as unrelated as any other two entries.
  folder: () => Folder,
  'folder-open': () => FolderOpen,
  forward: () => Forward,
  'git-branch': () => GitBranch,
  'git-commit': () => GitCommit,
  'git-merge': () => GitMerge,
  'git-pull-request': () => GitPullRequest,
  globe: () => Globe,
  'grip-vertical': () => GripVertical,
  hand: () => Hand,
  hash: () => Hash,
  headphones: () => Headphones,
  // `History` also hides a global name of the browser within this module, just as `File` does.
  history: () => History,
  house: () => House,
  // The key and the name of the import needn't agree. `ImageIcon` leaves the global `Image`
  // visible in this module, while callers still write `image`. In the same way `git-commit` leads
  // to the library's file for `git-commit-horizontal`.
  image: () => ImageIcon,
  'image-plus': () => ImagePlus,
  images: () => Images,
  inbox: () => Inbox,
  info: () => Info,
  italic: () => Italic,
  kanban: () => Kanban,
  'key-round': () => KeyRound,
  laptop: () => Laptop,
  'layout-dashboard': () => LayoutDashboard,
  link: () => Link,
  list: () => List,
  'list-checks': () => ListChecks,
  'list-ordered': () => ListOrdered,
  'list-plus': () => ListPlus,
  'list-todo': () => ListTodo,
  // This is a still drawing like the others. Icon adds no motion, so a caller that wants it to
  // turn has to animate it from outside.
  loader: () => Loader,
  lock: () => Lock,
  'log-out': () => LogOut,
  mail: () => Mail,
  // Imported as `MapIcon` because an import called `Map` would hide the built-in class for the
  // whole module.
  map: () => MapIcon,
  'maximize-2': () => Maximize2,
  'message-circle': () => MessageCircle,
  'message-square': () => MessageSquare,
  'message-square-reply': () => MessageSquareReply,
  'message-square-text': () => MessageSquareText,
  'messages-square': () => MessagesSquare,
  mic: () => Mic,
  'minimize-2': () => Minimize2,
  monitor: () => Monitor,
  'monitor-off': () => MonitorOff,
  moon: () => Moon,
  music: () => Music,
  palette: () => Palette,
  paperclip: () => Paperclip,
  'party-popper': () => PartyPopper,
  // Line icons of one size take up the same square, so a button that changes between `pause` and
  // `play` keeps its width and nothing beside it moves.
  pause: () => Pause,
  pencil: () => Pencil,
  'phone-off': () => PhoneOff,
  pin: () => Pin,
  'pin-off': () => PinOff,
  plane: () => Plane,
  play: () => Play,
  'plug-zap': () => PlugZap,
  plus: () => Plus,
  presentation: () => Presentation,
  quote: () => Quote,
  'refresh-cw': () => RefreshCw,
  repeat: () => Repeat,
  rocket: () => Rocket,
  'rotate-ccw': () => RotateCcw,
  'scan-search': () => ScanSearch,
  search: () => Search,
  send: () => Send,
  server: () => Server,
  'settings-2': () => Settings2,
  // The 2 in `share-2` belongs to the library's name for a different drawing. It says nothing of a
  // size or a state, and the same goes for the other keys that end in a number.
  share: () => Share,
  'share-2': () => Share2,
  'shield-alert': () => ShieldAlert,
  'shield-check': () => ShieldCheck,
  slash: () => Slash,
  smile: () => Smile,
  'smile-plus': () => SmilePlus,
  square: () => Square,
  'square-code': () => SquareCode,
  'square-pen': () => SquarePen,
  'square-slash': () => SquareSlash,
  strikethrough: () => Strikethrough,
  sun: () => Sun,
  table: () => Table,
  tag: () => Tag,
  telescope: () => Telescope,
  terminal: () => Terminal,
  'text-quote': () => TextQuote,
  ticket: () => Ticket,
  timer: () => Timer,
  'trash-2': () => Trash2,
  'triangle-alert': () => TriangleAlert,
  'undo-2': () => Undo2,
  upload: () => Upload,
  user: () => User,
  'user-minus': () => UserMinus,
  'user-plus': () => UserPlus,
  users: () => Users,
  video: () => Video,
  'volume-2': () => Volume2,
  'wifi-off': () => WifiOff,
  workflow: () => Workflow,
  wrench: () => Wrench,
  x: () => X,
  // None of the keys here may be `agent`, `sparkle`, `vercel` or `stripe`. Icon looks for those
  // first, so an entry under one of them would never be drawn.
  zap: () => Zap,
};

/**
 * The line icons' names are taken from the table itself, which is why it carries no type of its
 * own: as a record of strings it would let any misspelt name pass. The last four have no entry
 * there and are drawn by Icon's own cases. `sparkle` gives the same drawing as `agent`.
 */
export type IconName = keyof typeof LINE_ICONS | 'agent' | 'sparkle' | 'vercel' | 'stripe';

interface IconProps {
  /**
   * Checked by the types only. A text from elsewhere, such as an answer of the server, has to be
   * compared with the known names before it is passed: for an unknown one the table has no
   * function to call, and drawing throws.
   */
  name: IconName;
  /**
   * The side of the square that the icon takes up, in the layout's own units. It doesn't grow with
   * the phone's letters by itself.
   */
  size?: number;
  /**
   * Reaches the line icons and the agent and Vercel marks. The Stripe mark has a fixed colour and
   * leaves this out.
   */
  color?: string;
  /**
   * Counts for line icons only, since the marks are filled. It is measured on the library's grid
   * of 24 and shrinks with the drawing: 2 at size 16 comes out about 1.33 wide, and at size 24
   * exactly 2.
   */
  strokeWidth?: number;
  /**
   * Comes after the icon's own style and wins over it. A margin given to the agent mark therefore
   * replaces the small one that brings it to full size.
   */
  style?: StyleProp<ViewStyle>;
}

/** Decorates the control or the words beside it, which carry the name for a screen reader. */
export function Icon({ name, size = 16, strokeWidth = 2, ...look }: IconProps) {
  // Every case returns, so below the switch the type of `name` has narrowed to the keys of the
  // table. A new name in IconName that has neither a case here nor an entry there fails the type
  // check at the lookup.
  switch (name) {
    // Both names share one drawing, so changing from one to the other keeps the mounted view. The
    // mark is 0.92 of the size with a margin of 0.04 on each side, which adds up to the whole: at
    // 16 it is 14.72 wide with 0.64 around it, and takes 16 in all.
    case 'agent':
    case 'sparkle':
      // A filled glyph looks larger than the drawn ones. It takes their place all the same.
      return <AgentMark {...look} size={size * 0.92} style={[{ margin: size * 0.04 }, look.style]} />;
    // `look` holds what is left of the props, here the colour and the style. The stroke width was
    // taken out above and goes no further.
    case 'vercel':
      return <VercelMark size={size} {...look} />;
    // Only the style is handed on, because the mark takes no colour.
    case 'stripe':
      return <StripeMark size={size} style={look.style} />;
  }
  // The drawing library's types for the browser know neither colour nor style.
  const lineIcon = LINE_ICONS[name]() as ComponentType<Omit<IconProps, 'name'> & AriaAttributes>;
  // Later styles win, so a caller can still let an icon shrink by giving a `flexShrink` of its
  // own. WHOLE stands further down in the module, but it is set by the time anything is drawn.
  const style = [WHOLE, look.style];
  // Written without JSX because a tag that begins with a small letter is read as the name of a
  // built-in element, not as this variable. `style` has to come after `look`, which still carries
  // the caller's style alone and would otherwise drop WHOLE. The table gives the same component on
  // each call, so drawing again updates the icon and doesn't mount it anew.
  return createElement(lineIcon, { 'aria-hidden': true, size, strokeWidth, ...look, style });
}

/** Browsers let a drawing give way to a long text beside it. */
const WHOLE = { flexShrink: 0 } as const;
