import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { PageArguments } from '@/navigation';
import { useText } from '@/texts';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { businessTypeQuery } from '../application/queries';
import { SinglePage } from '../application/SinglePage';

/** Only its address leads here: it is about the first business card of the shop. */
export function SinglePageScreen({ application }: PageArguments<'/zIzavApplyScreen'>) {
  const t = useText();
  const found = useQuery(businessTypeQuery);
  // What is written must outlive the pages that come to lie over this one, as the query doesn't.
  const [type, keep] = useState(found.data);
  if (found.data && !type) keep(found.data);
  if (type) return <SinglePage type={type} fields={application?.fields} />;
  return (
    <PageFrame bar={<NavigationBar title={t('assets_openCardApplyTitle')} />}>
      <LoadState of={found} isEmpty={() => true}>
        {() => null}
      </LoadState>
    </PageFrame>
  );
}
