import { type PointerEvent, useState } from 'react';

/**
 * Returns the horizontal position of the finger or mouse within the element, from 0 to 1, and the
 * event handlers for the element. The position is null while nothing touches it.
 */
export function useTouchPosition() {
  const [position, setPosition] = useState<number | null>(null);
  const touch = ({ clientX, currentTarget }: PointerEvent) => {
    const { left, width } = currentTarget.getBoundingClientRect();
    setPosition(Math.min(Math.max((clientX - left) / width, 0), 1));
  };
  const release = () => setPosition(null);
  const handlers = {
    onPointerDown: touch,
    onPointerMove: touch,
    onPointerUp: release,
    onPointerCancel: release,
    onPointerLeave: release,
  };
  return [position, handlers] as const;
}
