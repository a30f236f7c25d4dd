import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { ScreenProps } from '@/navigation';
import { useText } from '@/texts';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { businessCardTypeQuery } from '../application/queries';
import { SinglePageApplication } from '../application/SinglePageApplication';

/**
 * Application for the first business card in the shop. No page of the app links here, it can only
 * be opened by its URL.
 */
export function SinglePageApplicationScreen({ application }: ScreenProps<'/zIzavApplyScreen'>) {
  const t = useText();
  const typeQuery = useQuery(businessCardTypeQuery);
  // Keep the type here, because the query isn't cached while another page covers this one.
  // Otherwise the typed data would be lost.
  const [type, setType] = useState(typeQuery.data);
  if (typeQuery.data && !type) setType(typeQuery.data);
  if (type) return <SinglePageApplication type={type} fields={application?.fields} />;
  return (
    <PageFrame bar={<NavigationBar title={t('assets_openCardApplyTitle')} />}>
      {/* Loaded data is null here, which means that no business card is on sale. */}
      <LoadState of={typeQuery} isEmpty={() => true}>
        {() => null}
      </LoadState>
    </PageFrame>
  );
}
