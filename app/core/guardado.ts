/** Stands in a document for a secret that the back end keeps. Written back, it means "unchanged". */
export const GUARDADO = '********';
