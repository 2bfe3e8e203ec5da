import type { AccessSet, OwnerAsk } from '#/core/records/inbox';

/** What is ticked of an access set, by position. */
export interface AccessSelection {
  folders: boolean[];
  commands: boolean[];
  web: boolean[];
  /** For each folder, whether its files may be changed too. */
  edit: boolean[];
}

export function waitingOnMe({ status, canDecide }: OwnerAsk): boolean {
  return status === 'open' && canDecide;
}

/** The command that a rule allows: "npm test" for "Bash(npm test:*)". */
export function commandOf(rule: string): string {
  return /^Bash\((.*?)(?::\*)?\)$/s.exec(rule)?.[1] ?? rule;
}

/** "read access to notes, npm test and example.com" */
export function describe({ access }: { access: AccessSet }): string {
  const parts = [
    ...access.folders.map(({ path, edit }) => `${edit ? 'edit' : 'read'} access to ${path}`),
    ...access.commands.map(commandOf),
    ...access.web,
  ];
  const last = parts.pop() ?? '';
  return parts.length > 0 ? `${parts.join(', ')} and ${last}` : last;
}

export function asksForAccess({ folders, commands, web }: AccessSet): boolean {
  return folders.length + commands.length + web.length > 0;
}

export function nothingChosen(access: AccessSet): boolean {
  return !asksForAccess(access);
}

export function pickAll({ folders, commands, web }: AccessSet): AccessSelection {
  return {
    folders: folders.map(() => true),
    commands: commands.map(() => true),
    web: web.map(() => true),
    edit: folders.map(({ edit }) => edit),
  };
}

/** The ticked part of what an agent asks for. More than that is never allowed. */
export function chosenAccess({ folders, commands, web }: AccessSet, selection: AccessSelection): AccessSet {
  return {
    folders: folders
      .map(({ path, edit }, index) => ({ path, edit: edit && Boolean(selection.edit[index]) }))
      .filter((_, index) => selection.folders[index]),
    commands: commands.filter((_, index) => selection.commands[index]),
    web: web.filter((_, index) => selection.web[index]),
  };
}

export function toggled(
  selection: AccessSelection,
  list: keyof AccessSelection,
  index: number,
): AccessSelection {
  const flip = (ticked: boolean, at: number) => (at === index ? !ticked : ticked);
  const next = { ...selection, [list]: selection[list].map(flip) };
  if (list !== 'folders') return next;
  // Without the folder there is nothing to change in it.
  return { ...next, edit: next.edit.map((edit, at) => edit && Boolean(next.folders[at])) };
}

/** How an ask ended, in words. */
export function outcome(ask: OwnerAsk, nameOf: (memberId?: string | null) => string): string {
  const decider = nameOf(ask.decidedBy).trim().split(/\s+/)[0] || 'Someone';
  switch (ask.status) {
    case 'allowed':
      return `${decider} allowed ${describe({ access: ask.granted ?? ask.access })}`;
    case 'answered':
      return `${decider} answered`;
    case 'declined':
      return `${decider} declined${ask.reason ? `: ${ask.reason}` : ''}`;
    case 'cancelled':
      return 'Cancelled';
    default:
      return 'Waiting';
  }
}
