import { useQuery } from '@tanstack/react-query';
import { keyInList } from '@/lib/read';
import { dispatchDeepLink } from '@/navigation';
import { useAppLocale, useText } from '@/texts';
import { Carousel } from '@/ui-kit/Carousel/Carousel';
import { Picture } from '@/ui-kit/Picture/Picture';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { bannersQuery, type EarnBanner, findTranslation } from '../bannersAndQuestions';

export function EarnBanners() {
  const t = useText();
  const { data: banners = [] } = useQuery(bannersQuery);
  if (banners.length === 0) return null;
  return (
    <div className="px-4 pt-5">
      <Carousel
        label={t('assets_earn')}
        slides={banners.map((banner, index) => (
          <Banner key={keyInList(banner.id, index)} banner={banner} />
        ))}
      />
    </div>
  );
}

function Banner({ banner }: { readonly banner: EarnBanner }) {
  const t = useText();
  const locale = useAppLocale();
  const { accessUrl, imageUrl, extList } = banner;
  const translatedImage = findTranslation(extList, locale)?.imageUrl;
  const picture = (
    <Picture
      source={translatedImage || imageUrl}
      fallback={imageUrl}
      fit="cover"
      className="size-full"
    />
  );
  const shape = 'mx-auto block aspect-[350/154] w-full max-w-150 overflow-clip rounded-xl';
  if (!accessUrl) return <div className={shape}>{picture}</div>;
  return (
    <PressableSurface
      aria-label={t('assets_earn')}
      onClick={() => dispatchDeepLink(accessUrl)}
      className={shape}
    >
      {picture}
    </PressableSurface>
  );
}
