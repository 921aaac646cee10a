/*
 * Renders a download button for each file that an audit can save from its report.
 */
import { DownloadIcon, FileTextIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { type AuditFile, saveAuditFile } from '@/lib/audits/frame/audit-files'

type FileButtonsProps<Report> = { files: AuditFile<Report>[]; report: Report | null; disabled?: boolean }

export function FileButtons<Report>({ files, report, disabled }: FileButtonsProps<Report>) {
  // Without a report every button is disabled, and `isDisabled` is not called. Labels serve as
  // keys, so they have to differ within one list.
  return files.map((file) => (
    <Button
      key={file.label}
      variant="ghost"
      size="sm"
      title={file.hint}
      disabled={disabled || !report || file.isDisabled?.(report)}
      onClick={() => report && saveAuditFile(file, report)}
    >
      {['md', 'txt'].includes(file.extension) ? <FileTextIcon aria-hidden /> : <DownloadIcon aria-hidden />}
      {file.label}
    </Button>
  ))
}
