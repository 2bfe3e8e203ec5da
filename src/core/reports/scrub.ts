const ADDRESS = /\bhttps?:\/\/[^\s"')]*/gi;

/** The push service's tokens by their brackets; any other by its length. */
const TOKEN = /Expo(?:nent)?PushToken\[[^\]]+\]|(?:Bearer\s+)?\b[\w-]{32,}\b/g;

// It starts only where a name can start: from within a long text without blanks it would be tried anew at
// every character.
const FILE_NAME =
  /(?<![^\s/\\"'])[^\s/\\"']+\.(?:pdf|png|jpe?g|gif|webp|heic|mp4|mov|m4a|mp3|wav|zip|docx?|xlsx?|csv|json|md|txt|tsx?|js|py)\b/gi;

/** A text that may leave the phone in a report: without the addresses, tokens and file names in it. */
export function scrub(text: string): string {
  return text.replace(ADDRESS, '[address]').replace(TOKEN, '[token]').replace(FILE_NAME, '[file]');
}
