import { Picture } from '@/ui-kit/Picture/Picture';

/** The small picture that the exchange puts beside some products. */
export const ProductLabel = ({ source }: { readonly source: string }) =>
  source && <Picture source={source} size={16} loading={null} missing={null} />;
