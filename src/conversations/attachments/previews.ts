/** The largest page that is shown as one and not as its source. */
export const HTML_RENDER_MAX_BYTES = 2 * 1024 * 1024;

/** No scripts, no forms, nothing from the network. */
export const HTML_PREVIEW_POLICY =
  "default-src 'none'; style-src 'unsafe-inline' data:; img-src data: blob:; font-src data:; " +
  "media-src data: blob:; form-action 'none'; base-uri 'none'";

interface NamedFile {
  name: string;
  contentType?: string | null;
}

/** What a file looks like when it isn't shown as plain text. */
export function renderedKind({ name, contentType }: NamedFile): 'html' | 'markdown' | undefined {
  const ending = endingOf(name);
  const mediaType = contentType?.split(';')[0]?.trim().toLowerCase();
  if (/^html?$/.test(ending) || mediaType === 'text/html') return 'html';
  if (/^(md|markdown|mdx)$/.test(ending) || mediaType === 'text/markdown') return 'markdown';
  return undefined;
}

const TEXT_FILE = new RegExp(
  `\\.(${[
    'md|markdown|txt|log|json|csv|tsv|ya?ml|toml|xml|html?|css|diff|patch|sql|sh|py|rb|go|rs|java|kt|swift',
    'c|h|cpp|cs|php|jsx?|tsx?|[cm][jt]sx?',
  ].join('|')})$`,
  'i',
);

/** Whether the name promises text that is worth a look before it is opened. */
export function isTextFile(name: string): boolean {
  return TEXT_FILE.test(name);
}

/** Only the kinds whose label isn't their ending in capitals. */
const KIND_LABELS = new Map(
  Object.entries({
    HTML: 'htm',
    Markdown: 'md markdown mdx',
    Text: 'txt',
    Log: 'log',
    YAML: 'yml',
    TypeScript: 'ts tsx',
    JavaScript: 'js jsx mjs cjs',
    Python: 'py',
    Ruby: 'rb',
    Go: 'go',
    Rust: 'rs',
    Shell: 'sh',
    Diff: 'diff patch',
    Swift: 'swift',
    Kotlin: 'kt',
    Java: 'java',
  }).flatMap(([label, endings]) => endings.split(' ').map((ending) => [ending, label] as const)),
);

/** "Markdown" for "notes.md", "PARQUET" for "data.parquet". */
export function previewKindLabel(name: string): string {
  const ending = endingOf(name);
  return KIND_LABELS.get(ending) ?? (ending.toUpperCase() || 'Text');
}

/** Stricter than the ending by which files are sorted: a last part like "backup_old" is no kind of file. */
function endingOf(name: string): string {
  return /\.([a-z\d]{1,10})$/i.exec(name)?.[1]?.toLowerCase() ?? '';
}

/**
 * A page that somebody shared, made safe to show. The policy stands before anything of the page's own, which
 * could load something otherwise, and after its doctype, without which it would be laid out by older rules.
 */
export function htmlPreviewDoc(html: string, width?: number): string {
  const doctype = /^\s*<!doctype[^>]*>/i.exec(html)?.[0] ?? '';
  const policy = `<meta http-equiv="Content-Security-Policy" content="${HTML_PREVIEW_POLICY}">`;
  const viewport = width ? `<meta name="viewport" content="width=${width}">` : '';
  return `${doctype}<head>${policy}${viewport}</head>${disarm(html.slice(doctype.length))}`;
}

/**
 * The only links that stay in a page: stylesheets and embedded data. Browsers take the first of two equal
 * attributes, so no later one can turn these into links that contact a host ahead of time.
 */
const HARMLESS_LINK = /\s+(?:rel\s*=\s*(["']?)stylesheet\1[\s/>]|href\s*=\s*["']?data:)/;

const OTHER_LINK = new RegExp(`<link\\b(?!${HARMLESS_LINK.source})`, 'gi');

/**
 * Takes out what no policy stops: a frame connects to its address as soon as it is drawn, if only to be refused,
 * a link may announce a host, and a page may lead itself elsewhere.
 */
function disarm(html: string): string {
  return html
    .replace(/<(\/?)i?frame\b/gi, '<$1template')
    .replace(OTHER_LINK, '<meta')
    .replace(/\bhttp-equiv(?=\s*=)/gi, 'data-$&');
}
