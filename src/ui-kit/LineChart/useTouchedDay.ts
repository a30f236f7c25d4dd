import { type PointerEvent, useState } from 'react';

/** The day under the finger or the mouse, and what the chart listens to. */
export function useTouchedDay(days: number) {
  const [touched, setTouched] = useState<number | null>(null);
  const touch = ({ clientX, currentTarget }: PointerEvent) => {
    const { left, width } = currentTarget.getBoundingClientRect();
    const day = Math.round(((clientX - left) / width) * (days - 1));
    setTouched(Math.min(Math.max(day, 0), days - 1));
  };
  const release = () => setTouched(null);
  const handlers = {
    onPointerDown: touch,
    onPointerMove: touch,
    onPointerCancel: release,
    onPointerLeave: release,
  };
  return [touched !== null && touched < days ? touched : null, handlers] as const;
}
