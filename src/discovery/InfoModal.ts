/** Says what a member lacks or misses, with a picture and one way on. */
export { TipModal as InfoModal, TipModalContent as InfoModalContent } from '../ui/TipModal';
