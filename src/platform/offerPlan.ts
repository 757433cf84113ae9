import { events } from './events';
import { type LocalFile, MEGABYTE } from './types';

/** Gives a PDF to all open pages that take business plans. Returns false if there are none. */
export const offerPlan = ({ uri, name, size }: LocalFile): boolean =>
  events.emit('KinmoraDidChoosePlanPDF', { filePath: uri, fileName: name, fileSize: size / MEGABYTE });
