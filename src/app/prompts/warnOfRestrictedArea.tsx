import { DAY } from '@/lib/dates';
import { flag, optional, record, textOrEmpty } from '@/lib/read';
import { showInTurn } from '@/navigation';
import { dataOrThrow, post } from '@/net/http';
import { readIntSetting, writeIntSetting } from '@/platform/storage';
import { l10nTranslate } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { openSheet } from '@/ui-kit/Sheet/openSheet';

const ACKNOWLEDGED_AT = 'RestrictedArea';
const QUIET_MS = DAY;

const read = record({
  popupContent: textOrEmpty,
  /** False where the exchange offers no service, whatever the name says. */
  isUS: optional(flag, true),
});

/** Tells who is in a region without service, once a day after they have said that they know. */
export async function warnOfRestrictedArea(): Promise<void> {
  const { isUS, popupContent } = dataOrThrow(await post('/spot/api/common/is_us_ip', { read }));
  if (isUS || Date.now() < readIntSetting(ACKNOWLEDGED_AT, 0) + QUIET_MS) return;
  const isKnown = await showInTurn(() =>
    openSheet<true>({
      title: l10nTranslate('launch_restrictedArea'),
      content: () => (
        <p className="whitespace-pre-line pb-6 text-14">
          {popupContent || l10nTranslate('launch_restrictedAreaTips')}
        </p>
      ),
      footer: (close) => (
        <Button label={l10nTranslate('launch_restrictedAreaButton')} onClick={() => close(true)} />
      ),
    }),
  );
  if (isKnown) writeIntSetting(ACKNOWLEDGED_AT, Date.now());
}
