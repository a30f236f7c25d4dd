/** Props shared by the components for still pictures and animations. */
export interface PictureViewProps {
  readonly source: string;
  readonly fit: 'contain' | 'cover';
  readonly onFail: () => void;
}
