import { Plus, X } from 'lucide-react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import { attachPhoto, MOST_PHOTOS, removePhoto } from './attachPhoto';
import { useDraft } from './draft';

/** The photos that go with a question, and a place for the next one. */
export function PhotoStrip() {
  const t = useText();
  const { photos } = useDraft();
  return (
    <TitledSection
      title={t('mine_personalFeedbackUpload')}
      count={`(${photos.length}/${MOST_PHOTOS})`}
    >
      <ul className="mt-1 flex flex-wrap gap-3">
        {photos.map(({ preview }, index) => (
          <li key={preview} className="relative size-16.25">
            <img src={preview} alt="" className="size-full rounded-lg object-cover" />
            <PressableSurface
              aria-label={t('support_removePhoto', { number: index + 1 })}
              onClick={() => removePhoto(preview)}
              className="touch-target absolute -end-1.5 -top-1.5 grid size-5 place-items-center rounded-full bg-strong text-on-strong"
            >
              <Icon icon={X} size={12} />
            </PressableSurface>
          </li>
        ))}
        {photos.length < MOST_PHOTOS && (
          <li>
            <PressableSurface
              aria-label={t('mine_personalFeedbackUpload')}
              onClick={() => void attachPhoto()}
              className="grid size-16.25 place-items-center rounded-lg border border-line-strong border-dashed text-tertiary"
            >
              <Icon icon={Plus} size={20} />
            </PressableSurface>
          </li>
        )}
      </ul>
      <p className="mt-2 text-11 text-tertiary">{t('mine_personalFeedbackUploadTip2')}</p>
    </TitledSection>
  );
}
