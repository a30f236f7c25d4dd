import { createContext } from 'react';

/** A handler returns this to pass the back gesture on to the handler below it. */
export const PASSED_ON = Symbol('passed on');

/**
 * Handlers of the back gesture that run before it leaves the page. The one added last runs first.
 */
export class BackLayer {
  private handlers: (() => unknown)[] = [];

  add(onBack: () => unknown): () => void {
    this.handlers.push(onBack);
    return () => {
      this.handlers = this.handlers.filter((handler) => handler !== onBack);
    };
  }

  get isEmpty() {
    return this.handlers.length === 0;
  }

  /** Returns whether a handler has used the gesture. */
  pressBack(): boolean {
    return this.handlers.toReversed().some((handle) => handle() !== PASSED_ON);
  }
}

/** Layer above all pages, for the app's own dialogs, for example. */
export const appBackLayer = new BackLayer();

/** Each page has a layer of its own, so that a covered page never receives the back gesture. */
export const BackLayerContext = createContext(appBackLayer);
