import { type PointerEvent, type RefObject, useRef } from 'react';

interface TrackFinger {
  disabled: boolean;
  /** Position of the thumb, from 0 at the start of the track to 1 at its end. */
  at: number;
  onTap: (at: number) => void;
  onDrag: (at: number) => void;
  onRelease: () => void;
}

interface Track {
  readonly start: number;
  /** Negative on right-to-left pages. */
  readonly length: number;
}

interface Hold {
  /** Measured only once per gesture, as measuring at every move would slow down rendering. */
  readonly track: Track;
  readonly x: number;
  readonly y: number;
  /**
   * Distance of the finger from the middle of the thumb, so that the thumb doesn't jump when the
   * user grabs it at its side.
   */
  readonly besideThumb: number;
  dragging: boolean;
}

const SLOP = 4;
const REACH = 22;

function measure(track: HTMLElement | null): Track {
  const { left = 0, right = 0, width = 1 } = track?.getBoundingClientRect() ?? {};
  const isRightToLeft = track !== null && getComputedStyle(track).direction === 'rtl';
  return { start: isRightToLeft ? right : left, length: isRightToLeft ? -width : width };
}

const placeOn = ({ start, length }: Track, x: number) =>
  Math.min(1, Math.max(0, (x - start) / length));

/**
 * Removes the focus from a text field, as a tap would: the keyboard closes, and the field shows the
 * amount that the slider sets.
 */
function leaveTextField() {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
}

/**
 * Reports taps and horizontal drags as positions on the track, from 0 to 1. Ignores fingers that
 * only scroll the page.
 */
export function useTrackFinger(
  track: RefObject<HTMLElement | null>,
  { disabled, at, onTap, onDrag, onRelease }: TrackFinger,
) {
  const hold = useRef<Hold | null>(null);

  const letGo = () => {
    const wasDragging = hold.current?.dragging;
    hold.current = null;
    if (wasDragging) onRelease();
  };

  return {
    isDragging: () => hold.current?.dragging ?? false,
    handlers: {
      onPointerDown(event: PointerEvent) {
        if (disabled || event.button !== 0 || !event.isPrimary) return;
        event.currentTarget.setPointerCapture(event.pointerId);
        const measured = measure(track.current);
        const x = event.clientX;
        const beside = x - measured.start - at * measured.length;
        hold.current = {
          track: measured,
          x,
          y: event.clientY,
          besideThumb: Math.abs(beside) <= REACH ? beside : 0,
          dragging: false,
        };
      },
      onPointerMove({ clientX, clientY }: PointerEvent) {
        const held = hold.current;
        if (!held || disabled) return;
        if (!held.dragging) {
          const sideways = Math.abs(clientX - held.x);
          if (sideways < SLOP || sideways < Math.abs(clientY - held.y)) return;
          held.dragging = true;
          leaveTextField();
        }
        onDrag(placeOn(held.track, clientX - held.besideThumb));
      },
      onPointerUp({ clientX }: PointerEvent) {
        if (hold.current?.dragging === false) onTap(placeOn(hold.current.track, clientX));
        letGo();
      },
      onPointerCancel: letGo,
    },
  };
}
