/*
 * Turns pointer and mouse wheel events into calls on a `WheelMotion`, and passes the row where it
 * will stop to `onRest`. A press starts a hold, which becomes a drag once the pointer has moved
 * far enough. Lifting the pointer then either lets the wheel spin on or turns it to the tapped
 * row.
 */
import { type PointerEvent, type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import type { WheelMotion } from './WheelMotion';

interface Hold {
  y: number;
  /** Until then it may be a tap on one of the rows. */
  isTurning: boolean;
}

const SLOP = 4;

/** Turns a wheel by finger and by mouse. `onRest` learns where it will stop. */
export function useWheelFinger(
  wheel: RefObject<HTMLElement | null>,
  motion: WheelMotion,
  rowHeight: number,
  onRest: (row: number) => void,
) {
  const hold = useRef<Hold | null>(null);
  const scrolled = useRef(0);

  const scroll = useEffectEvent((event: WheelEvent) => {
    event.preventDefault();
    scrolled.current += event.deltaY / rowHeight;
    // Only whole rows are turned, and the rest is kept for the next event. With rows of 36 pixels,
    // two events of 20 pixels give 0 rows, then 1, and 4 pixels are left over.
    const rows = Math.trunc(scrolled.current);
    scrolled.current -= rows;
    if (rows !== 0) onRest(motion.turnTo(motion.target + rows));
  });
  useEffect(() => {
    const element = wheel.current;
    // What scrolls behind the wheel would move too, and React's own listener can't prevent it.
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
      // A touch that stops a spin counts as turning from the start, so it can't select a row as a
      // tap.
      hold.current = { y: clientY, isTurning: motion.hold(timeStamp) };
    },
    onPointerMove({ clientY, timeStamp }: PointerEvent) {
      const held = hold.current;
      if (!held) return;
      const way = held.y - clientY;
      held.isTurning ||= Math.abs(way) >= SLOP;
      if (!held.isTurning) return;
      motion.pull(way / rowHeight, timeStamp);
      // `y` stays put below the threshold, so small moves add up and the first pull covers them
      // all.
      held.y = clientY;
    },
    onPointerUp({ currentTarget, clientY, timeStamp }: PointerEvent) {
      const held = hold.current;
      hold.current = null;
      if (!held) return;
      const { top, height } = currentTarget.getBoundingClientRect();
      const tapped = Math.round((clientY - top - height / 2) / rowHeight);
      onRest(held.isTurning ? motion.release(timeStamp) : motion.turnTo(motion.target + tapped));
    },
    onPointerCancel({ timeStamp }: PointerEvent) {
      if (hold.current) onRest(motion.release(timeStamp));
      hold.current = null;
    },
  };
}
