/* Runs in the page: moves the longest list as a finger would, at an even speed. */
(() => {
  const nextFrame = () => new Promise(requestAnimationFrame);
  const longest = () =>
    Array.from(document.querySelectorAll('[style*="overflow: auto"]')).reduce((one, other) =>
      one.scrollHeight < other.scrollHeight ? other : one,
    );

  /** Reads on upwards until no older page comes. */
  window.loadAll = async () => {
    const list = longest();
    let height = 0;
    for (let waited = 0; waited < 60; waited++) {
      list.scrollTop = 0;
      await nextFrame();
      if (list.scrollHeight !== height) waited = 0;
      height = list.scrollHeight;
    }
  };

  /** How many frames a second are drawn while the list moves by so many points a second. */
  window.framesAt = async (speed) => {
    const list = longest();
    const start = performance.now();
    let last = start;
    let frames = 0;
    while (last - start < 2000) {
      const now = await nextFrame();
      list.scrollTop += (speed * (now - last)) / 1000;
      last = now;
      frames += 1;
    }
    return (frames * 1000) / (last - start);
  };

  /** Down to the last message, past every other one. */
  window.scrollThrough = async () => {
    const list = longest();
    while (list.scrollTop + list.clientHeight < list.scrollHeight - 1) {
      list.scrollTop += list.clientHeight;
      await nextFrame();
    }
  };
})();
