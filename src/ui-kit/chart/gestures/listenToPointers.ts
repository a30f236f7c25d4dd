/*
 * Connects the DOM events of the chart's host element to three handlers. A pointer event is
 * offered to the overlay first, and goes on to the mouse or touch gestures only if the overlay
 * does not claim it. Positions are converted to the host's coordinates and times are taken from
 * the events. The returned function removes the listeners and then stops the mouse and touch
 * gestures.
 */
import type { ChartView } from '../ChartView';
import type { Point } from '../units';
import { MouseGestures } from './MouseGestures';
import { OverlayPointer } from './OverlayPointer';
import { TouchGestures } from './TouchGestures';

/**
 * Passes touch and mouse events on the chart to its gestures. Returns the function that stops
 * listening.
 */
export function listenToPointers(view: ChartView): () => void {
  const { host } = view;
  const touch = new TouchGestures(view);
  const mouse = new MouseGestures(view);
  const overlay = new OverlayPointer(view.chart, touch);
  // One signal removes all listeners at once. They are registered as not passive because
  // `preventDefault()` has no effect in a passive listener.
  const abortController = new AbortController();
  const on = <K extends keyof HTMLElementEventMap>(
    type: K,
    listener: (event: HTMLElementEventMap[K]) => void,
  ) => host.addEventListener(type, listener, { signal: abortController.signal, passive: false });

  // The box is measured for each event, since the host may have moved on the page. With its left
  // edge at 100, a clientX of 150 becomes 50.
  const positionOf = ({ clientX, clientY }: MouseEvent): Point => {
    const { left, top } = host.getBoundingClientRect();
    return { x: clientX - left, y: clientY - top };
  };
  const isMouse = ({ pointerType }: PointerEvent) => pointerType === 'mouse';

  on('pointerdown', (event) => {
    if (event.button !== 0) return;
    // With the pointer captured, a drag keeps sending its moves and its release here after leaving
    // the host.
    host.setPointerCapture(event.pointerId);
    view.chart.candles.startTouch();
    if (overlay.down(event.pointerId, positionOf(event), event.timeStamp)) return;
    if (isMouse(event)) mouse.down(positionOf(event));
    else touch.down(event.pointerId, positionOf(event));
  });
  on('pointermove', (event) => {
    if (overlay.move(event.pointerId, positionOf(event), event.timeStamp)) return;
    if (isMouse(event)) mouse.move(positionOf(event), event.timeStamp);
    else touch.move(event.pointerId, positionOf(event), event.timeStamp);
  });
  on('pointerup', (event) => {
    if (overlay.up(event.pointerId, positionOf(event))) return;
    if (isMouse(event)) mouse.up(positionOf(event), event.timeStamp);
    else touch.up(event.pointerId, event.timeStamp);
  });
  on('pointercancel', (event) => {
    if (!overlay.cancel(event.pointerId)) touch.cancel(event.pointerId);
  });
  on('pointerleave', (event) => isMouse(event) && mouse.leave());
  // Keeps the page from scrolling during a drag on the chart. Once the browser has started to
  // scroll, the event can no longer be cancelled.
  on('touchmove', (event) => {
    if ((overlay.isActive || touch.blocksPageScroll) && event.cancelable) event.preventDefault();
  });
  on('contextmenu', (event) => event.preventDefault());
  on('wheel', (event) => {
    event.preventDefault();
    mouse.wheel(event, positionOf(event));
  });
  return () => {
    abortController.abort();
    touch.stop();
    mouse.stop();
  };
}
