/** Answers a call of the window; what it throws goes back as the error. */
export type WindowListener = (method: string, args: unknown) => unknown;

/** Keeps the floating window over other programs, and passes on what it and the app tell each other. */
export interface WindowHolder {
  /** False where a window opens at a tap only, and doesn't outlive the page of the app. */
  readonly returns: boolean;
  /** Whether what lies below can show through the window. */
  readonly seeThrough: boolean;
  call(method: string, args?: unknown): Promise<unknown>;
  listen(listener: WindowListener): Promise<void>;
}
