export function download(filename: string, content: string, mime: string): void {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(new Blob([content], { type: mime }))
  link.download = filename
  link.click()
  URL.revokeObjectURL(link.href)
}
