/** For whom an agent posted a message, and from where that person asked: "for Ana · from #design". */
export function postedForLabel(name: string, from?: string | null): string {
  return from ? `for ${name} · from ${from}` : `for ${name}`;
}
