/** Key of Google's maps. Without one an open map is shown, and our own server answers for places and routes. */
export const chaveDosMapas: string = '';
