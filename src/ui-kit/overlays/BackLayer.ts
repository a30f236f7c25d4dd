import { createContext } from 'react';

/** Answered by what has no use for the gesture: it is for whatever lies below. */
export const PASSED_ON = Symbol('passed on');

/** What the back gesture closes before it leaves a page: the latest that was opened goes first. */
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

  /** Answers whether there was something to close. */
  press(): boolean {
    return this.handlers.toReversed().some((handle) => handle() !== PASSED_ON);
  }
}

/** For what lies above all pages, such as the app's own dialogs. */
export const appBackLayer = new BackLayer();

/** Each page has a layer of its own, so that a covered page never takes the gesture. */
export const BackLayerContext = createContext(appBackLayer);
