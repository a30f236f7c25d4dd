import { type PointerEvent, useState } from 'react';

/** Where a finger or the mouse is, as a share of the element's width, and what the element listens to. */
export function useTouchedPlace() {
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
