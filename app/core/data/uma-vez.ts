import { getDocFromServer, getDocsFromServer, type DocumentReference, type Query } from 'firebase/firestore';

/** What a query finds now. Fails without a connection: an empty answer really means that there is nothing. */
export async function lerUmaVez<T>(consulta: Query): Promise<T[]> {
  const { docs } = await getDocsFromServer(consulta);
  return docs.map((documento) => documento.data() as T);
}

/** One document as stored now; undefined when it does not exist. */
export async function lerDocumentoUmaVez<T>(referencia: DocumentReference): Promise<T | undefined> {
  return (await getDocFromServer(referencia)).data() as T | undefined;
}
