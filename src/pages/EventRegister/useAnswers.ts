import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { type AppEvents, events } from '../../platform/events';
import { ImagePickerManager } from '../../platform/ImagePickerManager';
import { imageMultiplePickerConfig } from '../../shell/commonUtils';
import type { Navigation } from '../../shell/navigation';
import { withPrivateToken } from '../../shell/withPrivateToken';
import type { FormAnswer, FormField } from '../../store/records/form';
import { type Answer, type Answers, kindOf } from './answers';

/** The answers of a form, and what adds pictures, videos and files to them. */
export function useAnswers(form: readonly FormField[], given: readonly FormAnswer[], navigation: Navigation) {
  const [begin] = useState<Answers>(() =>
    Object.fromEntries(given.map(({ title, answer }) => [title, asGiven(form, title, answer)])),
  );
  const [answers, setAnswers] = useState(begin);
  const answer = (title: string, value: Answer | undefined) =>
    setAnswers((before) => ({ ...before, [title]: value }));

  // A PDF comes from outside the app, at any moment. It belongs to the field that asked for one, unless another
  // page has been opened since.
  const lastFileField = form.findLast((field) => kindOf(field) === 'file')?.title;
  const waiting = useRef<string>(undefined);
  const takeFile = useEffectEvent((file: AppEvents['KinmoraDidChoosePlanPDF']) => {
    const title = waiting.current ?? lastFileField;
    if (title !== undefined && (asked.current || navigation.isFocused())) answer(title, file);
  });
  const asked = useRef(false);
  useEffect(
    () =>
      navigation.addListener('focus', () => {
        asked.current = false;
      }),
    [navigation],
  );
  useEffect(() => events.on('KinmoraDidChoosePlanPDF', (file) => takeFile(file)), []);

  return {
    answers,
    changed: JSON.stringify(answers) !== JSON.stringify(begin),
    answer,
    addImage: (title: string) =>
      ImagePickerManager.showImagePicker(
        { ...imageMultiplePickerConfig, allowsEditing: false },
        ({ uri, data }) => {
          // The picker itself explains a failure.
          if (!data || !uri) return;
          setAnswers((before) => {
            const pictures = before[title];
            return { ...before, [title]: [...(Array.isArray(pictures) ? pictures : []), uri] };
          });
        },
      ),
    addVideo: (title: string) =>
      ImagePickerManager.launchImageLibrary({ mediaType: 'video', durationLimit: 20 }, (video) => {
        const { url, fileSize = 0 } = video;
        // Without an address none was chosen: what was there stays.
        if (url) answer(title, { ...video, url, fileSize });
      }),
    async openFile(title: string) {
      const file = answers[title];
      if (typeof file === 'string' && file) {
        navigation.navigate('PDFViewer', { uri: await withPrivateToken(file) });
      } else if (!file) {
        waiting.current = title;
        asked.current = true;
        navigation.navigate('UploadExample');
      }
    },
  };
}

/** A single stored picture may come as a mere address. */
const asGiven = (form: readonly FormField[], title: string, answer: FormAnswer['answer']) =>
  typeof answer === 'string' && form.some((field) => field.title === title && kindOf(field) === 'image')
    ? [answer].filter(Boolean)
    : answer;
