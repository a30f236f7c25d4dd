/*
 * Connects the photos of the shared draft with the tiles that show them. The tiles receive only
 * the preview URLs, and such a URL is also what `removePhoto` uses to find the photo to remove.
 * Adding and removing change the draft, which renders this section again with the new count.
 */
import { useText } from '@/texts';
import { PhotoTiles } from '@/ui-kit/PhotoTiles/PhotoTiles';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import { useDraft } from './draft';
import { addPhoto, MAX_PHOTOS, removePhoto } from './photos';

/** Photos attached to the question, with a button to add another one. */
export function PhotoStrip() {
  const t = useText();
  const { photos } = useDraft();
  const title = t('mine_personalFeedbackUpload');
  return (
    <TitledSection title={title} count={`(${photos.length}/${MAX_PHOTOS})`}>
      <div className="mt-1">
        <PhotoTiles
          photos={photos.map(({ preview }) => preview)}
          maxPhotos={MAX_PHOTOS}
          addLabel={title}
          onAdd={() => void addPhoto()}
          onRemove={removePhoto}
        />
      </div>
      <p className="mt-2 text-11 text-tertiary">{t('mine_personalFeedbackUploadTip2')}</p>
    </TitledSection>
  );
}
