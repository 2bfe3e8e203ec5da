/*
 * Runs in the page before the app, and notes every list row of which React draws any part again. It reads what
 * React tells the developer's tools, also in a build for production, so the app knows nothing of it.
 */
(() => {
  const PERFORMED_WORK = 1;
  const HOST_ELEMENT = 5;
  const drawn = new Set();

  /** Goes down only where something was drawn: elsewhere the fibers are those of the last time. */
  function visit(fiber, parentElement) {
    for (let child = fiber.child; child; child = child.sibling) {
      const before = child.alternate;
      const isElement = child.tag === HOST_ELEMENT;
      if (before && !isElement && child.flags & PERFORMED_WORK) note(parentElement);
      if (before?.child !== child.child) visit(child, isElement ? child.stateNode : parentElement);
    }
  }

  /** The lists lay each row out by itself. */
  function note(element) {
    const row = element?.closest('[style*="contain: layout"]');
    if (row) drawn.add(row);
  }

  window.__REACT_DEVTOOLS_GLOBAL_HOOK__ = {
    supportsFiber: true,
    renderers: new Map(),
    inject: () => 1,
    onScheduleFiberRoot() {},
    onCommitFiberUnmount() {},
    onPostCommitFiberRoot() {},
    onCommitFiberRoot: (_renderer, root) => visit(root.current, null),
  };

  /** The texts of the rows drawn again since the last call. */
  window.takeDrawnRows = () => {
    const texts = Array.from(drawn, (row) => row.textContent);
    drawn.clear();
    return texts;
  };
})();
