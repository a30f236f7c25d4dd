import { CircleX } from 'lucide-react';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { SampleIdCard } from './SampleIdCard';

const FAULTS = [
  { fault: 'border', label: 'mine_borderMissing' },
  { fault: 'glare', label: 'mine_reflectOrBlock' },
  { fault: 'blur', label: 'mine_photoBlur' },
] as const;

/** Explains how to take the photos. Resolves to true if the user continues. */
export const showPhotoGuide = () =>
  openSheet<true>({
    title: l10nTranslate('mine_identityAuthentication'),
    content: () => <PhotoGuide />,
    footer: (close) => (
      <Button label={l10nTranslate('mine_startCertification')} onClick={() => close(true)} />
    ),
  });

function PhotoGuide() {
  const t = useText();
  return (
    <div className="flex flex-col items-center text-center">
      <h3 className="font-medium text-14">{t('mine_readyYourCertificate')}</h3>
      <p className="mt-1.5 text-12 text-secondary">{t('mine_sureInformationComplete1')}</p>
      <SampleIdCard className="mt-5 w-38" />
      <div className="mt-5 mb-2 grid w-full grid-cols-3 gap-3 rounded-xl bg-fill p-3">
        {FAULTS.map(({ fault, label }) => (
          <div key={fault} className="min-w-0">
            <SampleIdCard fault={fault} className="w-full" />
            <p className="wrap-anywhere mt-2 text-11 text-secondary">
              <Icon icon={CircleX} size={12} className="me-1 inline text-danger" />
              {t(label)}
            </p>
          </div>
        ))}
      </div>
    </div>
  );
}
