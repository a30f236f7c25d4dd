import { type PointerEvent, type RefObject, useRef } from 'react';
import { Swipe } from './Swipe';

/** The strip at the left edge where a swipe back begins. */
export function SwipeEdge({ stack }: { readonly stack: RefObject<HTMLElement | null> }) {
  const swipe = useRef<Swipe>(null);
  const begin = ({ nativeEvent, currentTarget, isPrimary }: PointerEvent) => {
    if (!isPrimary || !stack.current) return;
    swipe.current = Swipe.begin(stack.current, nativeEvent);
    currentTarget.setPointerCapture(nativeEvent.pointerId);
  };
  const release = (cancelled: boolean) => {
    swipe.current?.release(cancelled);
    swipe.current = null;
  };
  return (
    <div
      className="absolute inset-y-0 left-0 w-4 touch-none"
      onPointerDown={begin}
      onPointerMove={({ nativeEvent }) => swipe.current?.follow(nativeEvent)}
      onPointerUp={() => release(false)}
      onPointerCancel={() => release(true)}
    />
  );
}
