import type { FuturesPosition } from '@/data/futures/account';
import type { RoundingMode } from '@/lib/decimal';
import { l10nTranslate } from '@/texts';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { SharedPosition } from './PositionPoster';

const loadParts = () => loadOverlay(() => import('./PositionShare'));

const frame = () => ({ title: l10nTranslate('trade_share'), padding: 'none' }) as const;

/** Offers a poster of a closed position to save and to share. */
export async function sharePosition(position: SharedPosition) {
  const parts = await loadParts();
  if (!parts) return;
  await openSheet<void>({
    ...frame(),
    content: (close) => <parts.PositionShare position={position} onDone={() => close()} />,
  });
}

/** The poster has the figures of the moment in which it is made. */
export async function shareOpenPosition(position: FuturesPosition, rounding?: RoundingMode) {
  const parts = await loadParts();
  if (!parts) return;
  await openSheet<void>({
    ...frame(),
    content: (close) => (
      <parts.OpenPositionShare position={position} rounding={rounding} onDone={() => close()} />
    ),
  });
}
