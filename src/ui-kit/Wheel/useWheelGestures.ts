import { type PointerEvent, type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import type { WheelMotion } from './WheelMotion';

interface Gesture {
  y: number;
  /** False while the touch may still be a tap on a row. */
  isTurning: boolean;
}

/** In pixels. */
const DRAG_THRESHOLD = 4;

/**
 * Lets the user turn a wheel by touch or mouse. `onTargetRow` receives the row where the wheel will
 * stop. Returns the pointer handlers for the wheel's element.
 */
export function useWheelGestures(
  wheel: RefObject<HTMLElement | null>,
  motion: WheelMotion,
  rowHeight: number,
  onTargetRow: (row: number) => void,
) {
  const gesture = useRef<Gesture | null>(null);
  const scrolled = useRef(0);

  const scroll = useEffectEvent((event: WheelEvent) => {
    event.preventDefault();
    scrolled.current += event.deltaY / rowHeight;
    const rows = Math.trunc(scrolled.current);
    scrolled.current -= rows;
    if (rows !== 0) onTargetRow(motion.turnTo(motion.target + rows));
  });
  useEffect(() => {
    const element = wheel.current;
    // React's own `wheel` listener is passive. It couldn't prevent the page behind the wheel from
    // scrolling.
    element?.addEventListener('wheel', scroll, { passive: false });
    return () => element?.removeEventListener('wheel', scroll);
  }, [wheel]);

  return {
    onPointerDown({
      button,
      isPrimary,
      currentTarget,
      pointerId,
      clientY,
      timeStamp,
    }: PointerEvent) {
      if (button !== 0 || !isPrimary) return;
      currentTarget.setPointerCapture(pointerId);
      gesture.current = { y: clientY, isTurning: motion.hold(timeStamp) };
    },
    onPointerMove({ clientY, timeStamp }: PointerEvent) {
      const current = gesture.current;
      if (!current) return;
      const distance = current.y - clientY;
      current.isTurning ||= Math.abs(distance) >= DRAG_THRESHOLD;
      if (!current.isTurning) return;
      motion.pull(distance / rowHeight, timeStamp);
      current.y = clientY;
    },
    onPointerUp({ currentTarget, clientY, timeStamp }: PointerEvent) {
      const current = gesture.current;
      gesture.current = null;
      if (!current) return;
      const { top, height } = currentTarget.getBoundingClientRect();
      const rowOffset = Math.round((clientY - top - height / 2) / rowHeight);
      onTargetRow(
        current.isTurning ? motion.release(timeStamp) : motion.turnTo(motion.target + rowOffset),
      );
    },
    onPointerCancel({ timeStamp }: PointerEvent) {
      if (gesture.current) onTargetRow(motion.release(timeStamp));
      gesture.current = null;
    },
  };
}
