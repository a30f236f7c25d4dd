import { APP_BUILD_NUMBER, APP_VERSION } from '@/platform/config';
import { type DeviceInfo, deviceInfo, screenResolution } from '@/platform/device/deviceInfo';
import { type LocaleTag, l10nTranslate, useText } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { languageName } from './chooseLanguage';

/** Shows the details that customer support asks for when something doesn't load. */
export async function showDiagnostics(locale: LocaleTag) {
  const device = await blockPageWhile(deviceInfo().catch(() => null));
  await openSheet({
    title: l10nTranslate('mine_networkState'),
    content: () => <DiagnosticsList device={device} language={languageName(locale)} />,
  });
}

interface DiagnosticsListProps {
  /** Null if the device details can't be read. */
  readonly device: DeviceInfo | null;
  readonly language: string;
}

function DiagnosticsList({ device, language }: DiagnosticsListProps) {
  const t = useText();
  const facts = [
    [t('mine_versionCode'), `${APP_VERSION}(${APP_BUILD_NUMBER})`],
    [t('mine_language'), language],
    [t('mine_deviceInfo'), device?.deviceName],
    [t('mine_operationSystem'), device?.systemVersion],
    [t('mine_deviceResolution'), screenResolution()],
    // Unknown to the app, so "--" is displayed.
    [t('mine_networkType'), ''],
    [t('mine_carrier'), ''],
    [t('mine_ip'), ''],
  ];
  return (
    <>
      <dl className="divide-y">
        {facts.map(([label, value]) => (
          <div key={label} className="flex min-h-10 items-center gap-6 py-2 text-14">
            <dt className="shrink-0 text-secondary">{label}</dt>
            <dd className="min-w-0 flex-1 truncate text-end">
              <bdi>{value || '--'}</bdi>
            </dd>
          </div>
        ))}
      </dl>
      <p className="pt-3 pb-2 text-12 text-tertiary">{t('mine_settingsNetTips')}</p>
    </>
  );
}
