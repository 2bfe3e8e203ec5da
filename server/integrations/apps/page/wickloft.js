/**
 * Connects an app's page with the workspace around it:
 *
 *     const { viewer } = await wickloft.ready;
 *     const nights = wickloft.records('nights');
 *     nights.watch((list) => …);   // now, and whenever somebody changes them
 *     await nights.add({ name: viewer.name });
 */
(() => {
  let start = null;
  let session = null;
  // Holds the current token. It starts as the init message and is replaced at each renewal, while
  // start keeps the address of the server.
  let pass = null;
  let asked = 0;
  // Waiting token requests, by id, each with the function that settles its promise.
  const answers = new Map();
  const watchers = new Map();
  let open;
  const ready = new Promise((resolve) => {
    open = resolve;
  });

  const say = (message) => {
    // Outside the app's web view there is nobody to tell, and the message is dropped.
    window.ReactNativeWebView?.postMessage(JSON.stringify({ wickloft: 1, ...message }));
  };

  const hearers = {
    init(message) {
      start = message;
      session = message.session;
      pass = message;
      paint(message.theme);
      open(message);
    },
    token(message) {
      answers.get(message.id)?.(message);
      // Once answered, an id is forgotten, so a repeated answer does nothing.
      answers.delete(message.id);
    },
    theme: ({ theme }) => paint(theme),
    'records-changed': ({ entity }) => {
      for (const load of watchers.get(entity) ?? []) load();
    },
  };

  document.addEventListener('message', ({ data }) => {
    let message;
    try {
      message = JSON.parse(data);
    } catch {
      return;
    }
    // Other messages may arrive here too, so only objects with this mark are heard, and unknown
    // types are ignored.
    if (message?.wickloft === 1) hearers[message.type]?.(message);
  });

  function paint({ mode, tokens }) {
    const { style } = document.documentElement;
    style.colorScheme = mode;
    // A token named accent becomes the CSS variable --accent.
    for (const [name, colour] of Object.entries(tokens)) style.setProperty(`--${name}`, colour);
  }

  /** Tokens live for minutes, pages for hours. */
  async function renew() {
    // The count gives each request its own id, token-1 and then token-2, so renewals that overlap
    // get their own answers.
    asked += 1;
    const id = `token-${asked}`;
    const answer = new Promise((resolve) => answers.set(id, resolve));
    say({ type: 'token-request', id, session });
    const message = await answer;
    if (message.error) throw new Error(message.error);
    pass = message;
  }

  async function call(method, path, body) {
    // Until init has arrived, start and pass are null.
    await ready;
    // A function, so that the second try reads the renewed pass.
    const send = () =>
      fetch(`${start.apiBase}/api/app-records/${path}`, {
        method,
        headers: { Authorization: `Bearer ${pass.token}`, 'Content-Type': 'application/json' },
        body: body && JSON.stringify(body),
      });
    let answer = await send();
    // The phone's clock may be wrong, so the server says when a token has run out.
    if (answer.status === 401) {
      // One renewal and one more try; a second 401 is thrown like any other error.
      await renew();
      answer = await send();
    }
    // Read as text first, because an empty body would make JSON.parse throw. It comes out as null.
    const text = await answer.text();
    if (!answer.ok) throw new Error(JSON.parse(text).error);
    return text ? JSON.parse(text) : null;
  }

  function records(entity) {
    const list = () => call('GET', entity);
    return {
      list,
      add: (fields) => call('POST', entity, fields),
      change: (id, fields) => call('PATCH', `${entity}/${id}`, fields),
      remove: (id) => call('DELETE', `${entity}/${id}`),
      watch(show) {
        let latest = 0;
        const load = async () => {
          latest += 1;
          // Answers can overtake each other. If load 1 answers after load 2 has begun, mine is 1
          // and latest is 2, so the older list isn't shown.
          const mine = latest;
          const found = await list();
          if (mine === latest) show(found);
        };
        // Registered before the first load, so a change during that load starts another one.
        watchers.set(entity, [...(watchers.get(entity) ?? []), load]);
        load();
      },
    };
  }

  /** An element with its text and what it does when it is pressed. */
  function make(tag, className, text = '', press = null) {
    const element = document.createElement(tag);
    element.className = className;
    element.textContent = text;
    if (press) element.addEventListener('click', press);
    return element;
  }

  window.wickloft = { ready, records, make };
  // Said last, when the listener and window.wickloft are in place for the answer.
  say({ type: 'hello' });
})();
