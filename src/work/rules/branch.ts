/** A name for the branch of a task: "ops-12-fix-the-login". */
export function branchFor(ref: string, title: string): string {
  const words = title
    .normalize('NFKD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase()
    .split(/[^a-z0-9]+/)
    .filter(Boolean);
  return [ref.toLowerCase(), ...words.slice(0, 6)].join('-').slice(0, 80).replace(/-+$/, '');
}
