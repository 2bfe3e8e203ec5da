/**
 * The views that React Native's own renderer draws to, in place of Android's. Each is as wide as the phone, and as tall
 * as a row or, where it scrolls, as the phone.
 */

interface View {
  name: string;
  // biome-ignore lint/suspicious/noExplicitAny: every view has properties of its own
  props: Record<string, any>;
  children: View[];
  /** React knows the view by this object. */
  handle: object;
}

type Send = (handle: object, event: string, details: object) => void;

let shown: View[] = [];
let send: Send;
const laidOut = new Set<object>();

const frame = ({ name }: View) => [0, 0, 390, name?.endsWith('ScrollView') ? 844 : 60, 0, 0];

function layOut(view: View): void {
  if (view.props.onLayout && !laidOut.has(view.handle)) {
    laidOut.add(view.handle);
    const [x, y, width, height] = frame(view);
    setTimeout(() => send(view.handle, 'topLayout', { layout: { x, y, width, height } }));
  }
  view.children.forEach(layOut);
}

const changed = (view: View, props: object | null, children: View[]): View => ({
  ...view,
  props: { ...view.props, ...props },
  children,
});

export const renderer = {
  createNode: (_tag: number, name: string, _root: number, props: object | null, handle: object): View => ({
    name,
    props: { ...props },
    handle,
    children: [],
  }),
  cloneNodeWithNewChildren: (view: View) => changed(view, null, []),
  cloneNodeWithNewProps: (view: View, props: object) => changed(view, props, [...view.children]),
  cloneNodeWithNewChildrenAndProps: (view: View, props: object) => changed(view, props, []),
  createChildSet: () => [],
  appendChild: (parent: View, child: View) => parent.children.push(child),
  appendChildToSet: (set: View[], child: View) => set.push(child),
  completeRoot(_root: number, set: View[]) {
    shown = set;
    set.forEach(layOut);
  },
  registerEventHandler(handler: Send) {
    send = handler;
  },
  dispatchCommand() {},
  sendAccessibilityEvent() {},
  setIsJSResponder() {},
  unstable_getCurrentEventPriority: () => 32,
  unstable_DefaultEventPriority: 32,
};

/** What a component may ask of its view. */
export const measures = {
  measure: (view: View, answer: (...frame: number[]) => void) => answer(...frame(view)),
  measureInWindow: (view: View, answer: (...frame: number[]) => void) => answer(...frame(view).slice(0, 4)),
  measureLayout: (view: View, _other: View, _fail: unknown, answer: (...frame: number[]) => void) =>
    answer(...frame(view).slice(0, 4)),
  getBoundingClientRect: (view: View) => frame(view).slice(0, 4),
  linkRootNode: () => ({}),
  setNativeProps() {},
};

const inside = (view: View): View[] => [view, ...view.children.flatMap(inside)];

const wordsOf = (view: View): string =>
  inside(view)
    .map(({ props }) => props.text ?? '')
    .join('');

/** Everything that can be read, also on the screens below. */
export const words = () => shown.map(wordsOf).join('');

const nameOf = (view: View) => view.props.accessibilityLabel ?? (view.props.onClick && wordsOf(view));

/** Tells the topmost view of this name what was done to it, if there is one. */
export function tell(name: string, event: string, details: object = {}): boolean {
  const view = shown.flatMap(inside).findLast((one) => nameOf(one) === name);
  if (view) send(view.handle, event, details);
  return view !== undefined;
}
