import { useQuery } from '@tanstack/react-query';
import { useLayoutEffect, useRef } from 'react';
import { homeIndexQuery } from '@/data/home';
import { type QuickEntry, readBanners } from '@/data/quickEntries';
import { useAppLocale, useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { Carousel } from '@/ui-kit/Carousel/Carousel';
import { EndArrow } from '@/ui-kit/Icon';
import { Picture } from '@/ui-kit/Picture/Picture';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { useTheme } from '@/ui-kit/theme';
import { openCampaign } from '@/views/quickEntries';
import { RetryNotice } from '../RetryNotice';
import { CampaignPlaceholder } from './CampaignPlaceholder';
import { campaignHeight } from './campaignHeight';

/** The exchange's campaigns: a carousel of pictures, or a list of titles if none has a picture. */
export function CampaignSlot() {
  const slot = useRef<HTMLDivElement>(null);
  const campaignsQuery = useQuery({ ...homeIndexQuery(useAppLocale()), select: readBanners });
  const { data } = campaignsQuery;
  useLayoutEffect(() => {
    if (data) campaignHeight.set(slot.current?.offsetHeight ?? 0);
  }, [data]);
  if (data?.length === 0) return null;
  if (campaignsQuery.isPending) return <CampaignPlaceholder />;
  if (!data) {
    return (
      <div className="mt-6 h-36.5">
        <RetryNotice onRetry={campaignsQuery.refetch} />
      </div>
    );
  }
  const hasPictures = data.some(({ lightIcon, darkIcon }) => lightIcon || darkIcon);
  const Campaigns = hasPictures ? CampaignPictures : CampaignList;
  return (
    <div ref={slot} className="mt-6 px-4">
      <Campaigns campaigns={data} />
    </div>
  );
}

/** The exchange sends some campaigns without an ID. */
const keyOf = ({ id, title }: QuickEntry) => `${id}_${title}`;

interface CampaignsProps {
  readonly campaigns: readonly QuickEntry[];
}

function CampaignPictures({ campaigns }: CampaignsProps) {
  const t = useText();
  const isDark = useTheme().colourScheme === 'dark';
  return (
    <Carousel
      label={t('home_campaign')}
      slides={campaigns.map((campaign) => {
        const pictures = [campaign.darkIcon, campaign.lightIcon];
        const [source, fallback] = (isDark ? pictures : pictures.toReversed()).filter(Boolean);
        return (
          <PressableSurface
            key={keyOf(campaign)}
            aria-label={campaign.title}
            onClick={() => openCampaign(campaign)}
            className="block aspect-14/5 max-h-32 w-full rounded-2xl large:mx-auto large:max-h-none large:max-w-150"
          >
            <Picture
              source={source}
              fallback={fallback}
              fit="cover"
              missing={
                <span className="absolute inset-0 flex items-center bg-surface px-5 text-start font-semibold text-16">
                  <span className="line-clamp-3">{campaign.title}</span>
                </span>
              }
              className="size-full rounded-2xl"
            />
          </PressableSurface>
        );
      })}
    />
  );
}

function CampaignList({ campaigns }: CampaignsProps) {
  const t = useText();
  return (
    <div className="flex flex-col gap-3">
      {campaigns.map((campaign) => (
        <Card key={keyOf(campaign)} onClick={() => openCampaign(campaign)} className="p-3">
          <span className="flex items-center gap-2 font-medium text-14">
            <span className="min-w-0 flex-1">{campaign.title || t('home_messageViewDetail')}</span>
            <EndArrow size={18} className="text-tertiary" />
          </span>
        </Card>
      ))}
    </div>
  );
}
