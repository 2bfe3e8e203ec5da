/**
 * For what a server has in common for all of its workspaces and changes only with an update: it is loaded once while
 * the app runs, however many ask for it. A load that failed doesn't count.
 */
export function oncePerServer<T>(): (server: string, load: () => Promise<T>) => Promise<T> {
  const loads = new Map<string, Promise<T>>();
  return (server, load) => {
    const known = loads.get(server);
    if (known) return known;
    const begun = load();
    loads.set(server, begun);
    begun.catch(() => loads.delete(server));
    return begun;
  };
}
