/** A text as it may stand in HTML, also between the quotes of an attribute. */
export const escaped = (text: string) =>
  text.replace(/[&<>"']/g, (char) => `&#${char.charCodeAt(0)};`);
