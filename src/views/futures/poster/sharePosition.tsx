import type { FuturesPosition } from '@/data/futures/account';
import type { RoundingMode } from '@/lib/decimal';
import { l10nTranslate } from '@/texts';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { SharedPosition } from './PositionPoster';

const loadPosterSheets = () => loadOverlay(() => import('./PositionPosterSheet'));

const sheetOptions = () => ({ title: l10nTranslate('trade_share'), padding: 'none' }) as const;

/** Opens a poster with exactly these figures, to save or share it. */
export async function sharePosition(position: SharedPosition) {
  const posterSheets = await loadPosterSheets();
  if (!posterSheets) return;
  await openSheet<void>({
    ...sheetOptions(),
    content: (close) => (
      <posterSheets.PositionPosterSheet position={position} onDone={() => close()} />
    ),
  });
}

/** Opens a poster of an open position, with the figures at the time when the sheet opens. */
export async function shareOpenPosition(position: FuturesPosition, rounding?: RoundingMode) {
  const posterSheets = await loadPosterSheets();
  if (!posterSheets) return;
  await openSheet<void>({
    ...sheetOptions(),
    content: (close) => (
      <posterSheets.OpenPositionPosterSheet
        position={position}
        rounding={rounding}
        onDone={() => close()}
      />
    ),
  });
}
