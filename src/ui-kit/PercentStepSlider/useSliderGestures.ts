import { type PointerEvent, type RefObject, useRef } from 'react';

interface SliderGestureOptions {
  disabled: boolean;
  /** Position of the thumb, from 0 at the start of the track to 1 at its end. */
  thumbPosition: number;
  onTap: (fraction: number) => void;
  onDrag: (fraction: number) => void;
  onRelease: () => void;
}

interface Track {
  readonly start: number;
  /** Negative on right-to-left pages. */
  readonly length: number;
}

interface Gesture {
  /** Measured only once per gesture, as measuring at every move would slow down rendering. */
  readonly track: Track;
  readonly startX: number;
  readonly startY: number;
  /**
   * Distance of the finger from the middle of the thumb, so that the thumb doesn't jump when the
   * user grabs it at its side.
   */
  readonly thumbOffset: number;
  dragging: boolean;
}

/** Distance in pixels from which a movement is a drag, not a tap. */
const DRAG_THRESHOLD = 4;
/** Distance in pixels from the middle of the thumb within which a finger grabs it. */
const MAX_GRAB_DISTANCE = 22;

function measureTrack(track: HTMLElement | null): Track {
  const { left = 0, right = 0, width = 1 } = track?.getBoundingClientRect() ?? {};
  const isRightToLeft = track !== null && getComputedStyle(track).direction === 'rtl';
  return { start: isRightToLeft ? right : left, length: isRightToLeft ? -width : width };
}

const fractionAt = ({ start, length }: Track, x: number) =>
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
export function useSliderGestures(
  track: RefObject<HTMLElement | null>,
  { disabled, thumbPosition, onTap, onDrag, onRelease }: SliderGestureOptions,
) {
  const gesture = useRef<Gesture | null>(null);

  const release = () => {
    const wasDragging = gesture.current?.dragging;
    gesture.current = null;
    if (wasDragging) onRelease();
  };

  return {
    isDragging: () => gesture.current?.dragging ?? false,
    handlers: {
      onPointerDown(event: PointerEvent) {
        if (disabled || event.button !== 0 || !event.isPrimary) return;
        event.currentTarget.setPointerCapture(event.pointerId);
        const trackBox = measureTrack(track.current);
        const x = event.clientX;
        const offset = x - trackBox.start - thumbPosition * trackBox.length;
        gesture.current = {
          track: trackBox,
          startX: x,
          startY: event.clientY,
          thumbOffset: Math.abs(offset) <= MAX_GRAB_DISTANCE ? offset : 0,
          dragging: false,
        };
      },
      onPointerMove({ clientX, clientY }: PointerEvent) {
        const current = gesture.current;
        if (!current || disabled) return;
        if (!current.dragging) {
          const sideways = Math.abs(clientX - current.startX);
          if (sideways < DRAG_THRESHOLD || sideways < Math.abs(clientY - current.startY)) return;
          current.dragging = true;
          leaveTextField();
        }
        onDrag(fractionAt(current.track, clientX - current.thumbOffset));
      },
      onPointerUp({ clientX }: PointerEvent) {
        if (gesture.current?.dragging === false) onTap(fractionAt(gesture.current.track, clientX));
        release();
      },
      onPointerCancel: release,
    },
  };
}
