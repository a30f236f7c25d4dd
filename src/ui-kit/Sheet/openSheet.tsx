import type { ReactNode } from 'react';
import { loadOverlay } from '../overlays/loadOverlay';
import { type OverlayOptions, openOverlay } from '../overlays/openOverlay';
import type { Dismissal } from '../overlays/useModal';
import type { SheetFrameProps } from './Sheet';

interface OpenSheetOptions<T>
  extends Omit<SheetFrameProps, 'footer' | 'action'>,
    Dismissal,
    OverlayOptions {
  /** `close(value)` closes the sheet and returns `value` to the caller of `openSheet`. */
  content: (close: (value: T) => void) => ReactNode;
  footer?: (close: (value: T) => void) => ReactNode;
  /** `leave()` closes the sheet without a value. */
  action?: (leave: () => void) => ReactNode;
}

/**
 * Opens a sheet: `const coin = await openSheet<string>({ title, content: (close) => … })`. Resolves
 * to undefined if the sheet is closed without a value.
 */
export async function openSheet<T = never>({
  content,
  footer,
  action,
  aboveAllPages = false,
  signal,
  ...frame
}: OpenSheetOptions<T>): Promise<T | undefined> {
  const module = await loadOverlay(() => import('./Sheet'), {
    followsUser: true,
    aboveAllPages,
  });
  if (!module) return undefined;
  return openOverlay<T>(
    ({ close, ...control }) => (
      <module.Sheet
        {...frame}
        {...control}
        footer={footer?.(close)}
        action={action?.(control.onClose)}
      >
        {content(close)}
      </module.Sheet>
    ),
    { aboveAllPages, signal },
  );
}
