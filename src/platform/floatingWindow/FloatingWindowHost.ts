/** Handles a call from the window. In the native shell, its errors are returned to the window. */
export type WindowListener = (method: string, args: unknown) => unknown;

/**
 * Controls the floating window above other apps, and passes messages between the window and the
 * app.
 */
export interface FloatingWindowHost {
  /**
   * Whether the window can be reopened when the app starts. False in browsers: there it opens only
   * on a tap, and closes with the app's page.
   */
  readonly canReopenAtStart: boolean;
  /** Whether the window can be transparent. */
  readonly canBeTransparent: boolean;
  call(method: string, args?: unknown): Promise<unknown>;
  listen(listener: WindowListener): Promise<void>;
}
