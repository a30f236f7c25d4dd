import { DAY } from '@/lib/dates';
import { flag, optional, record, textOrEmpty } from '@/lib/read';
import { queuePrompt } from '@/navigation';
import { dataOrThrow, post } from '@/net/http';
import { readIntSetting, writeIntSetting } from '@/platform/storage';
import { l10nTranslate } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { openSheet } from '@/ui-kit/Sheet/openSheet';

const ACKNOWLEDGED_AT_KEY = 'RestrictedArea';
const WARNING_INTERVAL_MS = DAY;

const read = record({
  popupContent: textOrEmpty,
  /** Despite its name, false means that the exchange offers no service in the user's region. */
  isUS: optional(flag, true),
});

/** Warns users in regions without service, at most once a day after they have confirmed it. */
export async function warnOfRestrictedArea(): Promise<void> {
  const { isUS, popupContent } = dataOrThrow(await post('/spot/api/common/is_us_ip', { read }));
  if (isUS || Date.now() < readIntSetting(ACKNOWLEDGED_AT_KEY, 0) + WARNING_INTERVAL_MS) return;
  const isAcknowledged = await queuePrompt(() =>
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
  if (isAcknowledged) writeIntSetting(ACKNOWLEDGED_AT_KEY, Date.now());
}
