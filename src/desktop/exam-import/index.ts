export { ExamParseService } from './ExamParseService'
