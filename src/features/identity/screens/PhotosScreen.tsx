import { useQueryClient } from '@tanstack/react-query';
import { CircleCheckBig } from 'lucide-react';
import { useState } from 'react';
import { identityRecordsQuery, loadIdentityData, storeIdentityData } from '@/data/identity';
import { popBackTo } from '@/navigation';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { PhotoSlot, type UploadedDocumentPhoto, uploadDocumentPhoto } from '@/views/photos';
import { sendAndShowOutcome } from '@/views/sending';
import { certificateOf } from '../form/certificates';
import { clearHiddenNames } from '../form/findIdentityDataProblem';
import { StepBar } from '../form/StepBar';
import { submitIdentityDataAction, uploadIdentityPhoto } from '../queries';

const showThanks = () =>
  openSheet<true>({
    content: () => (
      <div className="flex flex-col items-center gap-2 pt-6 pb-4 text-center">
        <Icon icon={CircleCheckBig} size={80} className="mb-2 text-success" />
        <h2 className="font-bold text-18">{l10nTranslate('mine_documentHasSubmitted')}</h2>
        <p className="text-14 text-secondary">
          {l10nTranslate('mine_reviewWillBeCompletedInDays')}
        </p>
      </div>
    ),
    footer: (close) => <Button label={l10nTranslate('mine_iKnow')} onClick={() => close(true)} />,
  });

/** Second of two steps: photos of the document. Each is uploaded as soon as it is taken. */
export function PhotosScreen() {
  const t = useText();
  const client = useQueryClient();
  const [identityData] = useState(loadIdentityData);
  /** By index of the slot. */
  const [photos, setPhotos] = useState<Readonly<Record<number, UploadedDocumentPhoto<string>>>>({});
  const slots = certificateOf(identityData.certificateType)?.slots ?? [];

  const takePhoto = async (index: number) => {
    const uploaded = await uploadDocumentPhoto(uploadIdentityPhoto);
    if (uploaded) setPhotos((others) => ({ ...others, [index]: uploaded }));
  };
  const submit = async () => {
    const [firstPhoto = '', secondPhoto = '', thirdPhoto = ''] = slots.map(
      (_, index) => photos[index]?.response,
    );
    const completeData = { ...identityData, firstPhoto, secondPhoto, thirdPhoto };
    storeIdentityData(completeData);
    const isStillHere = createStillHereCheck();
    const outcome = await sendAndShowOutcome(
      submitIdentityDataAction(clearHiddenNames(completeData)),
      {
        onPlaced(_outcome, { showMessage }) {
          if (!isStillHere()) showMessage(t('mine_documentHasSubmitted'), 'success');
        },
      },
    );
    void client.invalidateQueries(identityRecordsQuery);
    if (outcome?.kind !== 'placed' || !isStillHere()) return;
    await showThanks();
    if (isStillHere()) popBackTo('/kycHome');
  };

  const isComplete = slots.length > 0 && slots.every((_, index) => photos[index]);
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_uploadPhotos')} />}
      footer={
        <>
          <StepBar reached={2} />
          <Button label={t('mine_kycSubmit')} onClick={isComplete ? submit : undefined} />
        </>
      }
    >
      <div className="space-y-3 pt-3 pb-4">
        <TipsBar>{t('mine_uploadPhotosTips')}</TipsBar>
        {slots.map((label, index) => (
          <PhotoSlot
            key={label}
            label={t(label)}
            photo={photos[index]?.photo}
            onClick={() => takePhoto(index)}
          />
        ))}
      </div>
    </PageFrame>
  );
}
