import {
  cloneElement,
  isValidElement,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react';
import { ActivityIndicator } from 'react-native';
import type { RefreshProps } from './types';

/** Points that the list has to be pulled down before it refreshes. */
const ENOUGH = 64;

/**
 * Scroll views hand themselves over as a child, to be wrapped; the recycling list puts this into itself. In
 * both cases the spinner ends up as the first thing inside the scrolling element and listens there.
 */
export function Refresh({ children, style: _, ...props }: RefreshProps) {
  if (!isValidElement<{ children?: ReactNode }>(children)) return <PullSpinner {...props} />;
  return cloneElement(children, undefined, <PullSpinner {...props} />, children.props.children);
}

function PullSpinner({ refreshing, onRefresh, colour, progressViewOffset = 0 }: RefreshProps) {
  const place = useRef<HTMLDivElement>(null);
  const [pulled, setPulled] = useState(0);
  const release = useEffectEvent((distance: number) => {
    setPulled(0);
    if (distance >= ENOUGH && !refreshing) onRefresh();
  });

  useEffect(() => {
    const scroller = place.current?.parentElement;
    return scroller ? watchPull(scroller, setPulled, release) : undefined;
  }, []);

  const shown = refreshing || pulled > 0;
  const top = progressViewOffset + (refreshing ? 16 : Math.min(pulled, ENOUGH * 1.4) - 40);
  return (
    <div ref={place} style={{ position: 'sticky', top: 0, height: 0, flexShrink: 0, zIndex: 20 }}>
      {shown && (
        <div
          style={{
            position: 'absolute',
            left: 'calc(50% - 20px)',
            display: 'flex',
            width: 40,
            height: 40,
            alignItems: 'center',
            justifyContent: 'center',
            borderRadius: 20,
            background: '#ffffff',
            boxShadow: '0 2px 8px rgb(0 0 0 / 0.25)',
            opacity: refreshing ? 1 : Math.min(1, pulled / ENOUGH),
            transform: `translateY(${top}px)`,
            pointerEvents: 'none',
          }}
        >
          <ActivityIndicator size={22} color={colour ?? '#49454f'} accessibilityLabel="Refreshing" />
        </div>
      )}
    </div>
  );
}

/** Follows a finger or a pressed mouse that pulls the element down from its very top. */
function watchPull(
  scroller: HTMLElement,
  onPull: (distance: number) => void,
  onRelease: (distance: number) => void,
): () => void {
  const stop = new AbortController();
  const { signal } = stop;
  let start: { x: number; y: number } | null = null;
  let distance = 0;

  const press = (point: { clientX: number; clientY: number } | undefined) => {
    distance = 0;
    start = point && scroller.scrollTop <= 0 ? { x: point.clientX, y: point.clientY } : null;
  };
  const move = (point: { clientX: number; clientY: number } | undefined) => {
    if (!start || !point) return;
    const down = point.clientY - start.y;
    const aside = Math.abs(point.clientX - start.x);
    if (distance === 0) {
      // The first points decide: down is a pull, anything else scrolls or swipes.
      if (Math.max(Math.abs(down), aside) < 10) return;
      if (down < aside || scroller.scrollTop > 0) {
        start = null;
        return;
      }
      scroller.style.userSelect = 'none';
    }
    // The list gives way more slowly than the finger moves.
    distance = Math.max(1, down * 0.6);
    onPull(distance);
  };
  const lift = () => {
    if (start && distance > 0) {
      scroller.style.userSelect = '';
      onRelease(distance);
    }
    start = null;
  };

  // Without this a browser on a phone would reload the whole page.
  scroller.style.overscrollBehaviorY = 'contain';
  scroller.addEventListener('touchstart', (event) => press(event.touches[0]), { signal, passive: true });
  scroller.addEventListener('touchmove', (event) => move(event.touches[0]), { signal, passive: true });
  scroller.addEventListener('touchend', lift, { signal });
  scroller.addEventListener('touchcancel', lift, { signal });
  scroller.addEventListener('mousedown', (event) => press(event.button === 0 ? event : undefined), {
    signal,
  });
  window.addEventListener('mousemove', move, { signal });
  window.addEventListener('mouseup', lift, { signal });
  // A mouse that pulled a row down is still on it when it lets go, which is no click on the row.
  const dropClick = (event: MouseEvent) => {
    if (distance === 0) return;
    distance = 0;
    event.stopPropagation();
    event.preventDefault();
  };
  scroller.addEventListener('click', dropClick, { signal, capture: true });
  return () => stop.abort();
}
