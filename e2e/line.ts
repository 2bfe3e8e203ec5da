import { once } from 'node:events';
import { type AddressInfo, connect, createServer, type Socket } from 'node:net';

/** The server behind a port of its own. When cut, it seems stopped, but only to users of this port. */
export async function openLine(serverPort: number) {
  const ends = new Set<Socket>();
  const gate = createServer((near) => {
    const far = connect(serverPort, '127.0.0.1');
    join(near, far);
    join(far, near);
  });

  function join(from: Socket, to: Socket) {
    ends.add(from);
    from.pipe(to);
    // A cut is no error here.
    from.on('error', () => {});
    from.on('close', () => {
      ends.delete(from);
      to.destroy();
    });
  }

  async function listen(port: number) {
    gate.listen(port, '127.0.0.1');
    await once(gate, 'listening');
  }

  await listen(0);
  const { port } = gate.address() as AddressInfo;
  return {
    url: `http://127.0.0.1:${port}`,
    async cut() {
      const closed = once(gate, 'close');
      gate.close();
      for (const end of ends) end.destroy();
      await closed;
    },
    mend: () => listen(port),
  };
}
