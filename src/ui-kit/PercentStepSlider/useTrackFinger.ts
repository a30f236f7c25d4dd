import { type PointerEvent, type RefObject, useRef } from 'react';

interface TrackFinger {
  disabled: boolean;
  /** Where the thumb stands, from 0 at the start of the track to 1 at its end. */
  at: number;
  onTap: (at: number) => void;
  onDrag: (at: number) => void;
  onRelease: () => void;
}

interface Track {
  readonly start: number;
  /** Negative where people read from the right. */
  readonly length: number;
}

interface Hold {
  /** Measured once: at every move it would hold up the drawing. */
  readonly track: Track;
  readonly x: number;
  readonly y: number;
  /** A thumb that is held beside its middle doesn't jump there. */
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

/** As a tap does by itself: the keyboard goes, and what the slider fills in isn't being typed. */
function leaveTextField() {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
}

/**
 * Taps and sideways drags, as places on the track from 0 to 1. A finger that only scrolls the page
 * across it changes nothing.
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
