export { CommentComposer as default } from '../../ui/comments/CommentComposer';
