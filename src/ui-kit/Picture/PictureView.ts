/** What every way to draw a picture is given. */
export interface PictureView {
  readonly source: string;
  readonly fit: 'contain' | 'cover';
  readonly onFail: () => void;
}
