import { type PointerEvent, useState } from 'react';

/**
 * Returns the horizontal position of the finger or mouse within the element, from 0 to 1, and the
 * event handlers for the element. The position is null while nothing touches it.
 */
export function useTouchPosition() {
  const [place, setPlace] = useState<number | null>(null);
  const touch = ({ clientX, currentTarget }: PointerEvent) => {
    const { left, width } = currentTarget.getBoundingClientRect();
    setPlace(Math.min(Math.max((clientX - left) / width, 0), 1));
  };
  const release = () => setPlace(null);
  const handlers = {
    onPointerDown: touch,
    onPointerMove: touch,
    onPointerUp: release,
    onPointerCancel: release,
    onPointerLeave: release,
  };
  return [place, handlers] as const;
}
