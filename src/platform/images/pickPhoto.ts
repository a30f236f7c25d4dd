/**
 * Lets the user choose one picture; null when none was chosen.
 * The system's own chooser opens, in a shell too, so that the app needs no right to see the album.
 */
export function pickPhoto(): Promise<File | null> {
  const input = document.createElement('input');
  input.type = 'file';
  input.accept = 'image/*';
  return new Promise((resolve) => {
    input.onchange = () => resolve(input.files?.[0] ?? null);
    input.oncancel = () => resolve(null);
    input.click();
  });
}
