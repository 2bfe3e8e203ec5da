import { Tokenizer, type Tokens } from 'marked';

/** Nobody nests so deep on purpose, and the phone's own views give up some hundred levels down. */
const DEEPEST = 20;

/** How many characters may be searched in vain for the ends of emphases and strikethroughs, in all of a text. */
const PATIENCE = 200_000;

/** How many steps the lexer may take with a text. What people write needs less than one for each letter. */
const stepsFor = (letters: number) => 20_000 + 3 * letters;

/** So many letters in a quote or a list count as a step: its lines may be long. */
const STRIDE = 10;

/** How many empty cells even a short table may have. */
const SPARE_CELLS = 1000;

/**
 * The usual rules, with an end to what a text may ask of them: a message of a thousand ">" would bring down
 * the app of everyone who sees it, and one of "*_a*_a*_a" would freeze it for minutes. What goes beyond
 * stays as it was written.
 *
 * The library reads some texts over and over, above all quotes that lose a level with each line. The
 * tokenizer gives up on them and throws.
 */
export class BoundedTokenizer extends Tokenizer {
  private depth = 0;
  private patience = PATIENCE;
  private steps = 0;

  /** Called before each text, with its number of letters. */
  startAnew(length: number): void {
    this.patience = PATIENCE;
    this.steps = stepsFor(length);
  }

  /** The lexer tries this rule first for each block. */
  override space(source: string): Tokens.Space | undefined {
    this.take(1);
    return super.space(source);
  }

  /** The lexer tries this rule first for each piece of a line. */
  override escape(source: string): Tokens.Escape | undefined {
    this.take(1);
    return super.escape(source);
  }

  override blockquote(source: string): Tokens.Blockquote | undefined {
    // The library looks at all that may belong to a quote, even if that ends with its first lines.
    const [lines = ''] = this.rules.block.blockquote.exec(source) ?? [];
    this.take(lines.length / STRIDE);
    return this.inside(() => super.blockquote(source));
  }

  override list(source: string): Tokens.List | undefined {
    const found = this.inside(() => super.list(source));
    if (found) this.take(found.raw.length / STRIDE);
    return found;
  }

  private take(steps: number): void {
    this.steps -= steps;
    if (this.steps < 0) throw new Error('This text would take too long to read.');
  }

  /** Each row gets as many cells as the first has, though it may be one letter long: too many to draw, or to hold. */
  override table(source: string): Tokens.Table | undefined {
    if (this.patience < 0) return;
    const [table = '', head = ''] = this.rules.block.table.exec(source) ?? [];
    const cells = head.split('|').length * table.split('\n').length;
    const found = cells <= table.length * 2 + SPARE_CELLS ? super.table(source) : undefined;
    if (!found) this.patience -= table.length;
    return found;
  }

  /**
   * To find a heading's underline, the library searches all lines up to it. If that failed from a text's
   * first line, it would fail from each further line too: in lists, the library tries them all.
   */
  override lheading(source: string): Tokens.Heading | undefined {
    if (this.lexer.state.lastToken?.type !== 'text') return super.lheading(source);
    return undefined;
  }

  override del(source: string, masked: string, before?: string): Tokens.Del | undefined {
    return this.search(source, () => super.del(source, masked, before));
  }

  override emStrong(source: string, masked: string, before?: string): Tokens.Em | Tokens.Strong | undefined {
    return this.search(source, () => super.emStrong(source, masked, before));
  }

  private search<T>(source: string, read: () => T | undefined): T | undefined {
    if (this.patience < 0 || !/^[*_~]/.test(source)) return;
    const found = this.inside(read);
    // No end is sought for a sign that stands alone, as in "2 * 3".
    if (!found && /^.\S/.test(source)) this.patience -= source.length;
    return found;
  }

  private inside<T>(read: () => T | undefined): T | undefined {
    if (this.depth >= DEEPEST) return;
    this.depth += 1;
    try {
      return read();
    } finally {
      this.depth -= 1;
    }
  }
}
