/*
 * Names ACP agents, finds them in what a computer reports, and converts their command to and from
 * one line of text. The lookups build on `acpRuntime`, so a computer without a usable ACP entry
 * yields no candidates, no capabilities and an empty default. `quoted` and `wordsOf` are two
 * halves of one format and must change together.
 */
import type { AcpSettings } from '#/core/records/agents';
import type { AcpCandidate, Gateway, GatewayRuntime } from '#/core/records/workspace';
import { reported } from './computers';

const PRESETS = new Map([
  ['gemini', 'Gemini CLI'],
  ['claude-agent-acp', 'Claude Code (ACP adapter)'],
  ['claude-code-acp', 'Claude Code (older ACP adapter)'],
  ['codex-acp', 'Codex (ACP adapter)'],
  ['goose', 'Goose'],
  ['opencode', 'OpenCode'],
  ['qwen', 'Qwen Code'],
  ['auggie', 'Auggie (Augment)'],
  ['copilot', 'GitHub Copilot CLI'],
  ['kiro', 'Kiro CLI'],
  ['kimi', 'Kimi CLI'],
  ['vibe', 'Mistral Vibe'],
]);

export function acpName(acp: AcpSettings | null | undefined): string {
  if (!acp) return 'ACP agent';
  if (acp.preset) return PRESETS.get(acp.preset) ?? acp.command;
  // Splits on both kinds of slash: 'C:\tools\agent.exe' gives 'agent.exe'. An empty command or a
  // trailing slash leaves '', which `||` catches and `??` would not.
  return acp.command.split(/[/\\]/).at(-1) || 'ACP agent';
}

export function acpRuntime(computer: Gateway | null | undefined): GatewayRuntime | null {
  const runtime = reported(computer, 'acp');
  return runtime?.version ? runtime : null;
}

/** The ACP agents that were found on the computer. */
export function acpCandidates(computer: Gateway | null | undefined): AcpCandidate[] {
  return acpRuntime(computer)?.acpAgents ?? [];
}

export function acpCapabilities(
  computer: Gateway | null | undefined,
  acp: AcpSettings | null | undefined,
): Record<string, unknown> | null {
  if (!acp?.preset) return null;
  return acpCandidates(computer).find(({ preset }) => preset === acp.preset)?.capabilities ?? null;
}

export function defaultAcp(computer: Gateway | null | undefined): AcpSettings {
  const [first] = acpCandidates(computer);
  if (!first) return { preset: null, command: '', args: [] };
  return { preset: first.preset, command: first.command, args: first.args };
}

/** The command with its arguments in one line, which `parseCommandLine` reads back to the same words. */
export function commandLine(acp: AcpSettings | null | undefined): string {
  return acp?.command ? [acp.command, ...acp.args].map(quoted).join(' ') : '';
}

function quoted(word: string): string {
  // An empty word fails the `+` and becomes `""`, so an empty argument survives the round trip. A
  // word with a backslash is quoted too, and the backslash doubled.
  return /^[^\s"'\\]+$/.test(word) ? word : `"${word.replace(/["\\]/g, '\\$&')}"`;
}

export function parseCommandLine(line: string): Pick<AcpSettings, 'command' | 'args'> {
  const [command = '', ...args] = wordsOf(line);
  return { command, args };
}

/**
 * A quote that is never closed holds the rest of the line. Outside quotes a backslash is a letter: Windows.
 */
function wordsOf(line: string): string[] {
  const words: string[] = [];
  // Null means that no word has begun, while '' is a word that is empty so far. That is how `""`
  // yields a word and repeated spaces yield none.
  let word: string | null = null;
  let quote = '';
  for (let at = 0; at < line.length; at++) {
    const char = line.charAt(at);
    const next = line.charAt(at + 1);
    if (char === quote) {
      quote = '';
    } else if (quote === '"' && char === '\\' && (next === '"' || next === '\\')) {
      word += next;
      at++;
    } else if (quote) {
      word += char;
    } else if (char === '"' || char === "'") {
      quote = char;
      word ??= '';
    } else if (/\s/.test(char)) {
      if (word !== null) words.push(word);
      word = null;
    } else {
      word = (word ?? '') + char;
    }
  }
  return word === null ? words : [...words, word];
}
