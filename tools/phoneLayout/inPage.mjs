import { loadYoga } from '../../node_modules/yoga-layout/dist/src/load.js';

/*
 * Runs in the page. Lays the app's views out once more with the engine and the settings of phones, and names those
 * that come out larger or smaller than the browser made them. Texts are as large as the browser says in both.
 */

const yoga = await loadYoga();
const phone = yoga.Config.create();
phone.setErrata(yoga.ERRATA_ALL);

/** In points. Each view around another is rounded, and that adds up. */
const TOLERANCE = 2.5;

const VIEWS = ['View', 'Text', 'TextInput'];

/** What a phone has too, by its element. All other elements are pictures, or a list's own. */
function findViews() {
  const container = document.getElementById('root');
  const key = Object.keys(container).find((name) => name.startsWith('__reactContainer'));
  const views = new Map();
  const visit = (first, view) => {
    for (let fiber = first; fiber; fiber = fiber.sibling) {
      const { type, stateNode, memoizedProps, child } = fiber;
      if (typeof type === 'string') {
        if (view) views.set(stateNode, { ...view, style: asMoved(view.style, stateNode.style) });
        visit(child);
      } else {
        const kind = type?.displayName;
        visit(child, VIEWS.includes(kind) ? { kind, style: flatten(memoizedProps.style) } : view);
      }
    }
  };
  visit(container[key].stateNode.current.child);
  return views;
}

const flatten = (style) => (Array.isArray(style) ? Object.assign({}, ...style.map(flatten)) : (style ?? {}));

/** Animations write to the element alone, past React. */
function asMoved(style, written) {
  const moved = { ...style };
  for (const name of Object.keys(style)) {
    if (written[name]?.endsWith?.('px')) moved[name] = Number.parseFloat(written[name]);
  }
  if (written.display) moved.display = written.display;
  return moved;
}

/** Those of an element that have a box. One that has none stands for what it contains. */
const childrenOf = (element) =>
  [...element.children].flatMap((child) => {
    if (getComputedStyle(child).display === 'contents') return childrenOf(child);
    return child.getClientRects().length > 0 ? [child] : [];
  });

function sizeOf(element) {
  // Drawings have no offset.
  const { width, height } = getComputedStyle(element);
  return {
    width: element.offsetWidth ?? Number.parseFloat(width),
    height: element.offsetHeight ?? Number.parseFloat(height),
  };
}

const SIZES = ['width', 'height', 'minWidth', 'minHeight', 'maxWidth', 'maxHeight', 'aspectRatio'];
const FLEXES = ['flex', 'flexGrow', 'flexShrink', 'flexBasis'];
const CHOICES = {
  alignContent: 'ALIGN',
  alignItems: 'ALIGN',
  alignSelf: 'ALIGN',
  display: 'DISPLAY',
  flexDirection: 'FLEX_DIRECTION',
  flexWrap: 'WRAP',
  justifyContent: 'JUSTIFY',
  overflow: 'OVERFLOW',
  positionType: 'POSITION_TYPE',
};
const EDGES = ['', 'Horizontal', 'Vertical', 'Start', 'End', 'Left', 'Top', 'Right', 'Bottom'];
const GAPS = { gap: 'ALL', rowGap: 'ROW', columnGap: 'COLUMN' };

function applyStyle(node, style) {
  const set = (name, ...values) => {
    if (values.at(-1) != null) node[`set${name[0].toUpperCase()}${name.slice(1)}`](...values);
  };
  for (const name of [...SIZES, ...FLEXES]) set(name, style[name]);
  const scrolls = [style.overflowX, style.overflowY].includes('auto');
  const chosen = { ...style, positionType: style.position, overflow: scrolls ? 'scroll' : style.overflow };
  for (const [name, kind] of Object.entries(CHOICES)) {
    set(name, yoga[`${kind}_${chosen[name]?.replace('-', '_').toUpperCase()}`]);
  }
  for (const name of EDGES) {
    const edge = yoga[`EDGE_${name.toUpperCase() || 'ALL'}`];
    set('margin', edge, style[`margin${name}`]);
    set('padding', edge, style[`padding${name}`]);
    set('border', edge, style[`border${name}Width`]);
    set('position', edge, style[name.toLowerCase() || 'inset']);
  }
  for (const [name, gutter] of Object.entries(GAPS)) set('gap', yoga[`GUTTER_${gutter}`], style[name]);
}

/** Has the browser say how large a text gets in the room that a phone's layout offers it. */
function measure(text, room) {
  const copy = text.cloneNode(true);
  copy.style.cssText += `; position: absolute; inset: 0 auto auto 0; width: auto; height: auto; min-width: 0;
    min-height: 0; max-width: 100%; max-height: none; margin: 0; border: 0; padding: 0; transform: none`;
  const sizes = new Map();
  return (offered, mode) => {
    const width = mode === yoga.MEASURE_MODE_UNDEFINED ? 100_000 : offered;
    if (!sizes.has(width)) {
      // What fits to a hair does fit.
      room.style.width = `${width + 0.05}px`;
      room.replaceChildren(copy);
      sizes.set(width, copy.getBoundingClientRect());
    }
    const size = sizes.get(width);
    return { width: mode === yoga.MEASURE_MODE_EXACTLY ? width : size.width, height: size.height };
  };
}

/** Lays everything out that shows. Whatever isn't a view keeps its size, and the views inside it begin anew. */
function layOut(room) {
  const views = findViews();
  const laidOut = [];
  const roots = childrenOf(document.body);

  const build = (element) => {
    const node = yoga.Node.create(phone);
    const inBrowser = sizeOf(element);
    const view = views.get(element);
    if (!view) {
      applyStyle(node, { ...inBrowser, position: getComputedStyle(element).position });
      roots.push(...childrenOf(element));
      return node;
    }
    laidOut.push({ ...view, element, inBrowser, node });
    applyStyle(node, view.style);
    if (view.style.alignItems === 'baseline') {
      // The engine hears of baselines only on a phone.
      applyStyle(node, { alignItems: 'flex-start', minHeight: inBrowser.height });
    }
    if (view.kind === 'Text') node.setMeasureFunc(measure(element, room));
    else if (view.kind === 'TextInput') node.setHeight(inBrowser.height);
    else for (const child of childrenOf(element)) node.insertChild(build(child), node.getChildCount());
    return node;
  };

  for (const root of roots) {
    const node = build(root);
    const { width, height } = sizeOf(root);
    applyStyle(node, { width, height, maxWidth: width, maxHeight: height });
    node.calculateLayout(width, height, yoga.DIRECTION_LTR);
  }
  return laidOut.map(({ node, ...view }) => ({ ...view, onPhone: node.getComputedLayout() }));
}

const words = (width, height) => `${Math.round(width)} × ${Math.round(height)}`;

const offBy = ({ onPhone, inBrowser }) => [
  onPhone.width - inBrowser.width,
  onPhone.height - inBrowser.height,
];

/** Most views have their size from those inside. They say nothing new. */
const follows = (view, others) =>
  others.some(
    (other) =>
      other !== view &&
      view.element.contains(other.element) &&
      words(...offBy(view)) === words(...offBy(other)),
  );

const nextFrame = () => new Promise(requestAnimationFrame);

export async function findDifferences() {
  // By the second one, views have answered to a new size of the window.
  await nextFrame();
  await nextFrame();
  const room = document.createElement('div');
  room.style.cssText = 'position: fixed; top: 0; left: 0; visibility: hidden; contain: layout';
  document.documentElement.append(room);
  const differing = layOut(room).filter((view) => offBy(view).some((by) => Math.abs(by) > TOLERANCE));
  room.remove();
  return differing
    .filter((view) => !follows(view, differing))
    .map(({ kind, element, style, onPhone, inBrowser }) => {
      const text = element.ariaLabel || element.textContent.slice(0, 60);
      const sizes = `${words(onPhone.width, onPhone.height)} on a phone, ${words(inBrowser.width, inBrowser.height)} in a browser`;
      return `${kind} “${text}” is ${sizes}: ${JSON.stringify(style)}`;
    });
}
